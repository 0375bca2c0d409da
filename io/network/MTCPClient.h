#pragma once

#include "core/files/MStream.h"
#include "platform/os/MSystemSocket.h"

#include <array>
#include <chrono>
#include <functional>
#include <system_error>

// A connection to a server. Every operation blocks, and raises when the server has been silent for too long. An answer
// that comes slowly but steadily may take as long as it needs.
class MTCPClient : public MStream {
public:
    static constexpr int usualTimeLimit = 30'000;

    // The host is a name or a dotted address.
    void Open(const MString& host, std::uint16_t port);
    void Close();
    bool IsOpen() const override { return socket.IsOpen(); }

    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;

    int timeLimit = usualTimeLimit; // the longest silence, in milliseconds
    // Called ten times a second while an operation lasts. What it raises ends the operation.
    std::function<void()> whileWaiting;

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::milliseconds callInterval{ 100 };

    // Repeats an operation, which gets its own short time limit, until it does something, fails or takes too long.
    std::error_code Await(const std::function<std::error_code(int timeout)>& operation);

    MSystemSocket socket;
    Clock::time_point nextCall; // of whileWaiting
    std::array<char, 4096> received; // bytes that have arrived but not been asked for
    int next = 0;
    int filled = 0;
};
