#include "platform/os/MSystemSocket.h"

#include "platform/os/posix/PosixError.h"

#include <chrono>
#include <memory>
#include <netdb.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

using Clock = std::chrono::steady_clock;

Clock::time_point EndOf(int timeout)
{
    return Clock::now() + std::chrono::milliseconds(timeout);
}

// Waits until the socket can be read or written, as events tells.
std::error_code Await(int socket, short events, Clock::time_point end)
{
    if (socket < 0)
        return std::make_error_code(std::errc::not_connected);
    for (;;) {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
        pollfd request = { socket, events, 0 };
        const int ready = poll(&request, 1, left > 0 ? static_cast<int>(left) : 0);
        if (ready > 0)
            return {};
        if (ready == 0)
            return std::make_error_code(std::errc::timed_out);
        if (errno != EINTR)
            return PosixResult(false);
    }
}

} // namespace

std::error_code MSystemSocket::StartNetwork()
{
    return {};
}

std::error_code MSystemSocket::Resolve(const std::string& host, MIPv4Address& address, std::string* officialName)
{
    addrinfo wanted = {};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = AI_CANONNAME;
    addrinfo* found = nullptr;
    const int failure = getaddrinfo(host.c_str(), nullptr, &wanted, &found);
    if (failure != 0)
        return failure == EAI_SYSTEM ? PosixResult(false) : std::make_error_code(std::errc::host_unreachable);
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
    if (getnameinfo(place, sizeof(wanted), name, sizeof(name), nullptr, 0, NI_NAMEREQD) != 0)
        return {};
    return name;
}

std::error_code MSystemSocket::GetLocalHostName(std::string& name)
{
    char text[257] = {};
    const std::error_code error = PosixResult(gethostname(text, sizeof(text) - 1) == 0);
    name = text;
    return error;
}

std::error_code MSystemSocket::Create()
{
    Close();
    const int opened = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, IPPROTO_TCP);
    if (opened < 0)
        return PosixResult(false);
    handle = opened;
    return {};
}

std::error_code MSystemSocket::Connect(MIPv4Address address, std::uint16_t port, int timeout)
{
    if (std::error_code error = IsOpen() ? std::error_code() : Create())
        return error;
    const auto opened = static_cast<int>(handle);

    sockaddr_in target = {};
    target.sin_family = AF_INET;
    target.sin_port = htons(port);
    target.sin_addr.s_addr = htonl(address);
    std::error_code error
        = PosixResult(connect(opened, reinterpret_cast<const sockaddr*>(&target), sizeof(target)) == 0);
    if (error == std::errc::operation_in_progress) {
        error = Await(opened, POLLOUT, EndOf(timeout));
        int failure = 0;
        socklen_t size = sizeof(failure);
        if (!error && getsockopt(opened, SOL_SOCKET, SO_ERROR, &failure, &size) == 0 && failure != 0)
            error = { failure, std::system_category() };
    }
    if (error)
        Close();
    return error;
}

void MSystemSocket::Close()
{
    if (handle != none)
        close(static_cast<int>(handle));
    handle = none;
}

std::error_code MSystemSocket::Send(const void* source, std::size_t count, std::size_t& sent, int timeout)
{
    const auto end = EndOf(timeout);
    for (sent = 0; sent < count;) {
        if (std::error_code error = Await(static_cast<int>(handle), POLLOUT, end))
            return error;
        const ssize_t done = send(static_cast<int>(handle), static_cast<const char*>(source) + sent, count - sent,
            MSG_NOSIGNAL | MSG_DONTWAIT);
        if (done < 0 && errno != EAGAIN && errno != EINTR)
            return PosixResult(false);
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
        if (std::error_code error = Await(static_cast<int>(handle), POLLIN, end))
            return error;
        const ssize_t done = recv(static_cast<int>(handle), destination, count, MSG_DONTWAIT);
        if (done >= 0) {
            received = static_cast<std::size_t>(done);
            return {};
        }
        if (errno != EAGAIN && errno != EINTR)
            return PosixResult(false);
    }
}
