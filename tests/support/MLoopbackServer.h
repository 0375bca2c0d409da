#pragma once

#include "platform/os/MSystemSocket.h"

// A server on this machine that a test plays by itself: it listens on a free port from its construction on.
class MLoopbackServer {
public:
    static constexpr MIPv4Address address = 0x7F000001;

    MLoopbackServer();
    ~MLoopbackServer();

    std::uint16_t GetPort() const { return port; }
    // Waits for the next caller.
    MSystemSocket Accept();

private:
    std::intptr_t listener;
    std::uint16_t port = 0;
};
