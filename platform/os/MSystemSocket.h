#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <system_error>

// An IPv4 address, the first of its four numbers in the highest byte: 127.0.0.1 is 0x7F000001.
using MIPv4Address = std::uint32_t;

// A TCP connection over IPv4. An operation blocks until it is done, or fails with std::errc::timed_out when its
// time-out in milliseconds has passed.
class MSystemSocket {
public:
    MSystemSocket() = default;
    // Takes over a connected socket of the system.
    explicit MSystemSocket(std::intptr_t accepted)
        : handle(accepted)
    {
    }
    ~MSystemSocket() { Close(); }
    MSystemSocket(MSystemSocket&& other) noexcept
        : handle(other.handle)
    {
        other.handle = none;
    }
    MSystemSocket& operator=(MSystemSocket&& other) noexcept;

    // Fails where the machine has no network layer. The other operations start it by themselves.
    static std::error_code StartNetwork();
    // Takes a dotted address or a host name, of which the first address counts. The system's resolver sets the time
    // that this can take.
    static std::error_code Resolve(const std::string& host, MIPv4Address& address, std::string* officialName = nullptr);
    // Finds the host name of an address; empty when the name service knows none.
    static std::string FindHostName(MIPv4Address address);
    static std::error_code GetLocalHostName(std::string& name);

    // Creates the system's socket. Connect calls it unless the caller has.
    std::error_code Create();
    std::error_code Connect(MIPv4Address address, std::uint16_t port, int timeout);
    bool IsOpen() const { return handle != none; }
    void Close();

    // Sends everything, or fails; sent then tells how much went out.
    std::error_code Send(const void* source, std::size_t count, std::size_t& sent, int timeout);
    // Delivers what has arrived, at least one byte. Zero bytes without an error mean that the peer has closed.
    std::error_code Receive(void* destination, std::size_t count, std::size_t& received, int timeout);

private:
    static constexpr std::intptr_t none = -1;
    std::intptr_t handle = none;
};
