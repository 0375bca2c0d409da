#pragma once

#include "core/files/MStream.h"
#include "platform/os/MSystemSocket.h"

#include <array>
#include <chrono>

// A connection to a server. Every operation blocks, and raises once the time limit has passed, which holds for all of
// them together: a server can't keep its caller waiting by sending a byte now and then.
class MTCPClient : public MStream {
public:
    static constexpr int usualTimeLimit = 30'000;

    MTCPClient() { SetTimeLimit(usualTimeLimit); }

    // The host is a name or a dotted address.
    void Open(const MString& host, std::uint16_t port);
    void Close();
    bool IsOpen() const override { return socket.IsOpen(); }
    // Sets the time limit, counted from now. A new client starts with usualTimeLimit.
    void SetTimeLimit(int milliseconds) { end = Clock::now() + std::chrono::milliseconds(milliseconds); }

    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;

private:
    using Clock = std::chrono::steady_clock;

    int GetTimeLeft() const; // raises when the time limit has passed

    MSystemSocket socket;
    Clock::time_point end;
    std::array<char, 4096> received; // bytes that have arrived but not been asked for
    int next = 0;
    int filled = 0;
};
