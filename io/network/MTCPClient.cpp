#include "io/network/MTCPClient.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "io/network/MNetAddress.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr const char* tooLate = "The server has not answered in time.";

[[noreturn]] void ThrowNetworkError(const MString& message)
{
    throw MException(message, MException::NetworkFailure);
}

} // namespace

int MTCPClient::GetTimeLeft() const
{
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
    if (left <= 0)
        ThrowNetworkError(tooLate);
    return static_cast<int>(left);
}

void MTCPClient::Open(const MString& host, std::uint16_t port)
{
    Close();
    if (host.IsEmpty())
        ThrowNetworkError("No server has been set.");
    if (MSystemSocket::StartNetwork())
        ThrowNetworkError("WinSock could not be initializated.");
    const MNetAddress server = MNetAddress::FromName(host);
    const int timeLeft = GetTimeLeft();
    if (socket.Create())
        ThrowNetworkError("Could not create TCP socket.");
    if (socket.Connect(server.number, port, timeLeft))
        ThrowNetworkError(
            Format("Could not connect to a TCP server (host {0}, port {1}, code {2}).", server.ToDotted(), port, -1));
}

void MTCPClient::Close()
{
    socket.Close();
    next = filled = 0;
}

void MTCPClient::Write(const void* bytes, int count)
{
    if (!socket.IsOpen())
        ThrowNetworkError("Could not write to socket stream.");
    if (count <= 0)
        return;
    std::size_t sent = 0;
    if (socket.Send(bytes, count, sent, GetTimeLeft()))
        ThrowNetworkError(
            sent == 0 ? "All data were not sent before target disconnected." : "Not all data have been sent.");
}

int MTCPClient::Read(void* destination, int count)
{
    if (!socket.IsOpen())
        ThrowNetworkError("The network socket stream has not been initialized.");
    auto target = static_cast<char*>(destination);
    int total = 0;
    while (total < count) {
        if (next == filled) {
            std::size_t arrived = 0;
            const std::error_code error = socket.Receive(received.data(), received.size(), arrived, GetTimeLeft());
            if (error)
                ThrowNetworkError(error == std::errc::timed_out ? tooLate : "The server has ended the connection.");
            next = 0;
            filled = static_cast<int>(arrived);
            if (filled == 0)
                break;
        }
        const int taken = std::min(count - total, filled - next);
        std::memcpy(target + total, &received[next], taken);
        next += taken;
        total += taken;
    }
    return total;
}
