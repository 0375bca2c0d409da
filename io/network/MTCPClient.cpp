#include "io/network/MTCPClient.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "core/threads/MThread.h"
#include "io/network/MNetAddress.h"

#include <algorithm>
#include <chrono>
#include <cstring>
#include <exception>
#include <memory>

namespace {

[[noreturn]] void ThrowNetworkError(const MString& message)
{
    throw MException(message, MException::NetworkFailure);
}

[[noreturn]] void ThrowTooLate()
{
    ThrowNetworkError("The server has not answered in time.");
}

// The search for a server, which its client and the thread share.
struct Search {
    const MString host;
    const std::uint16_t port;
    const int timeLimit;

    MSemaphore ended = {};
    MSystemSocket socket = {};
    std::exception_ptr failure = {};
};

// The system's resolver can't be interrupted, so a client that stops waiting leaves this thread to itself.
class SearchThread final : public MThread {
public:
    explicit SearchThread(std::shared_ptr<Search> search)
        : search(std::move(search))
    {
        autoDelete = true;
    }

private:
    int Thread() override
    {
        try {
            Connect();
        } catch (...) {
            search->failure = std::current_exception();
        }
        search->ended.Release();
        return 0;
    }

    void Connect() const
    {
        const MNetAddress server = MNetAddress::FromName(search->host);
        if (search->socket.Create())
            ThrowNetworkError("Could not create TCP socket.");
        if (search->socket.Connect(server.number, search->port, search->timeLimit))
            ThrowNetworkError(Format("Could not connect to a TCP server (host {0}, port {1}, code {2}).",
                server.ToDotted(), search->port, -1));
    }

    const std::shared_ptr<Search> search;
};

} // namespace

std::error_code MTCPClient::Await(const std::function<std::error_code(int timeout)>& operation)
{
    using std::chrono::ceil, std::chrono::milliseconds;
    const milliseconds limit(timeLimit);
    // The time that passes inside whileWaiting, where a question may be open, isn't the server's.
    for (Clock::duration silence = {};;) {
        const Clock::time_point start = Clock::now();
        const auto timeout = ceil<milliseconds>(std::min(nextCall - start, limit - silence));
        const std::error_code error = operation(std::max(static_cast<int>(timeout.count()), 0));
        silence += Clock::now() - start;
        if (Clock::now() >= nextCall) {
            if (whileWaiting)
                whileWaiting();
            nextCall = Clock::now() + callInterval;
        }
        if (error != std::errc::timed_out || silence >= limit)
            return error;
    }
}

void MTCPClient::Open(const MString& host, std::uint16_t port)
{
    Close();
    if (host.IsEmpty())
        ThrowNetworkError("No server has been set.");
    if (MSystemSocket::StartNetwork())
        ThrowNetworkError("WinSock could not be initialized.");

    nextCall = Clock::now() + callInterval;
    const std::shared_ptr<Search> search(new Search{ host, port, timeLimit });
    auto thread = std::make_unique<SearchThread>(search);
    thread->Create();
    thread.release()->Start();
    if (Await([&](int timeout) {
            return search->ended.Wait(timeout) == 0 ? std::error_code() : std::make_error_code(std::errc::timed_out);
        }))
        ThrowTooLate();
    if (search->failure)
        std::rethrow_exception(search->failure);
    socket = std::move(search->socket);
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
    for (int total = 0; total < count;) {
        std::size_t sent = 0;
        const std::error_code error = Await([&](int timeout) {
            const std::error_code failure
                = socket.Send(static_cast<const char*>(bytes) + total, count - total, sent, timeout);
            return sent > 0 ? std::error_code() : failure;
        });
        if (error)
            ThrowNetworkError(
                total == 0 ? "All data were not sent before target disconnected." : "Not all data have been sent.");
        total += static_cast<int>(sent);
    }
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
            const std::error_code error = Await(
                [&](int timeout) { return socket.Receive(received.data(), received.size(), arrived, timeout); });
            if (error == std::errc::timed_out)
                ThrowTooLate();
            if (error)
                ThrowNetworkError("The server has ended the connection.");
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
