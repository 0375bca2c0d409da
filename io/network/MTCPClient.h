#pragma once

#include "core/files/MStream.h"
#include "platform/os/MSystemSocket.h"

#include <array>

// A connection to a server. Every operation blocks, and raises when the server takes too long.
class MTCPClient : public MStream {
public:
    // The host is a name or a dotted address.
    void Open(const MString& host, std::uint16_t port);
    void Close();
    bool IsOpen() const override { return socket.IsOpen(); }
    void SetTimeout(int milliseconds) { timeout = milliseconds; }

    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;

private:
    MSystemSocket socket;
    int timeout = 30'000;
    std::array<char, 4096> received; // bytes that have arrived but not been asked for
    int next = 0;
    int filled = 0;
};
