#include "platform/os/MSystemSocket.h"

#include "platform/os/win32/WindowsError.h"

#include <chrono>
#include <climits>
#include <memory>
#include <ws2tcpip.h>

namespace {

using Clock = std::chrono::steady_clock;

Clock::time_point EndOf(int timeout)
{
    return Clock::now() + std::chrono::milliseconds(timeout);
}

std::error_code SocketResult(bool succeeded)
{
    return succeeded ? std::error_code() : WindowsError(static_cast<DWORD>(WSAGetLastError()));
}

enum class Readiness { Read, Write };

// Waits until the socket can be read or written, or has failed to connect.
std::error_code Await(std::intptr_t handle, Readiness readiness, Clock::time_point end)
{
    if (handle < 0)
        return std::make_error_code(std::errc::not_connected);
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
    const long milliseconds = left > 0 ? static_cast<long>(left) : 0;
    timeval limit = { milliseconds / 1000, milliseconds % 1000 * 1000 };
    fd_set ready = { 1, { static_cast<SOCKET>(handle) } }, failed = ready;
    const int found = select(0, readiness == Readiness::Read ? &ready : nullptr,
        readiness == Readiness::Write ? &ready : nullptr, &failed, &limit);
    if (found == 0)
        return std::make_error_code(std::errc::timed_out);
    return SocketResult(found > 0);
}

} // namespace

std::error_code MSystemSocket::StartNetwork()
{
    // Winsock is never shut down: that isn't allowed while the system unloads a library.
    static const int failure = [] {
        WSADATA data;
        return WSAStartup(MAKEWORD(2, 2), &data);
    }();
    return { failure, std::system_category() };
}

std::error_code MSystemSocket::Resolve(const std::string& host, MIPv4Address& address, std::string* officialName)
{
    if (std::error_code error = StartNetwork())
        return error;
    addrinfo wanted = {};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = AI_CANONNAME;
    addrinfo* found = nullptr;
    if (const int failure = getaddrinfo(host.c_str(), nullptr, &wanted, &found))
        return { failure, std::system_category() };
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(found, freeaddrinfo);
    address = ntohl(reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr.s_addr);
    if (officialName != nullptr)
        *officialName = found->ai_canonname != nullptr ? found->ai_canonname : host;
    return {};
}

std::string MSystemSocket::FindHostName(MIPv4Address address)
{
    sockaddr_in wanted = {};
    wanted.sin_family = AF_INET;
    wanted.sin_addr.s_addr = htonl(address);
    char name[NI_MAXHOST];
    const auto place = reinterpret_cast<const sockaddr*>(&wanted);
    if (StartNetwork() || getnameinfo(place, sizeof(wanted), name, sizeof(name), nullptr, 0, NI_NAMEREQD) != 0)
        return {};
    return name;
}

std::error_code MSystemSocket::GetLocalHostName(std::string& name)
{
    if (std::error_code error = StartNetwork())
        return error;
    char text[257] = {};
    const std::error_code error = SocketResult(gethostname(text, sizeof(text) - 1) == 0);
    name = text;
    return error;
}

std::error_code MSystemSocket::Create()
{
    Close();
    if (std::error_code error = StartNetwork())
        return error;
    const SOCKET opened = socket(AF_INET, SOCK_STREAM, IPPROTO_TCP);
    if (opened == INVALID_SOCKET)
        return SocketResult(false);
    handle = static_cast<std::intptr_t>(opened);
    SetHandleInformation(reinterpret_cast<HANDLE>(opened), HANDLE_FLAG_INHERIT, 0);
    u_long nonblocking = 1;
    ioctlsocket(opened, FIONBIO, &nonblocking);
    return {};
}

std::error_code MSystemSocket::Connect(MIPv4Address address, std::uint16_t port, int timeout)
{
    if (std::error_code error = IsOpen() ? std::error_code() : Create())
        return error;
    const auto opened = static_cast<SOCKET>(handle);

    sockaddr_in target = {};
    target.sin_family = AF_INET;
    target.sin_port = htons(port);
    target.sin_addr.s_addr = htonl(address);
    std::error_code error
        = SocketResult(connect(opened, reinterpret_cast<const sockaddr*>(&target), sizeof(target)) == 0);
    if (error.value() == WSAEWOULDBLOCK) {
        error = Await(handle, Readiness::Write, EndOf(timeout));
        int failure = 0, size = sizeof(failure);
        getsockopt(opened, SOL_SOCKET, SO_ERROR, reinterpret_cast<char*>(&failure), &size);
        if (!error && failure != 0)
            error = WindowsError(static_cast<DWORD>(failure));
    }
    if (error)
        Close();
    return error;
}

void MSystemSocket::Close()
{
    if (handle != none)
        closesocket(static_cast<SOCKET>(handle));
    handle = none;
}

std::error_code MSystemSocket::Send(const void* source, std::size_t count, std::size_t& sent, int timeout)
{
    const auto end = EndOf(timeout);
    for (sent = 0; sent < count;) {
        if (std::error_code error = Await(handle, Readiness::Write, end))
            return error;
        const int portion = static_cast<int>(count - sent < INT_MAX ? count - sent : INT_MAX);
        const int done = send(static_cast<SOCKET>(handle), static_cast<const char*>(source) + sent, portion, 0);
        if (done < 0 && WSAGetLastError() != WSAEWOULDBLOCK)
            return SocketResult(false);
        if (done > 0)
            sent += static_cast<std::size_t>(done);
    }
    return {};
}

std::error_code MSystemSocket::Receive(void* destination, std::size_t count, std::size_t& received, int timeout)
{
    received = 0;
    const auto end = EndOf(timeout);
    for (;;) {
        if (std::error_code error = Await(handle, Readiness::Read, end))
            return error;
        const int portion = static_cast<int>(count < INT_MAX ? count : INT_MAX);
        const int done = recv(static_cast<SOCKET>(handle), static_cast<char*>(destination), portion, 0);
        if (done >= 0) {
            received = static_cast<std::size_t>(done);
            return {};
        }
        if (WSAGetLastError() != WSAEWOULDBLOCK)
            return SocketResult(false);
    }
}
