#include "platform/os/MSystemNamedLock.h"

#include "platform/os/posix/PosixError.h"

#include <algorithm>
#include <chrono>
#include <map>
#include <sys/socket.h>
#include <sys/un.h>
#include <thread>
#include <unistd.h>

// The lock is a socket with an address outside the file system, which only one socket can have at a time.

namespace {

// The names that this thread holds, by their sockets.
thread_local std::map<std::intptr_t, std::string> held;

std::error_code Bind(int socket, const std::string& name)
{
    sockaddr_un address = {};
    address.sun_family = AF_UNIX;
    name.copy(address.sun_path + 1, sizeof(address.sun_path) - 1);
    return PosixResult(bind(socket, reinterpret_cast<const sockaddr*>(&address), sizeof(address)) == 0);
}

} // namespace

MSystemNamedLock::~MSystemNamedLock()
{
    if (handle == none)
        return;
    held.erase(handle);
    close(static_cast<int>(handle));
}

std::error_code MSystemNamedLock::Lock(const std::string& name, int timeout)
{
    if (std::any_of(held.begin(), held.end(), [&](const auto& entry) { return entry.second == name; }))
        return {};
    handle = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (handle == none)
        return PosixResult(false);

    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(timeout);
    while (const std::error_code error = Bind(static_cast<int>(handle), name)) {
        if (error != std::errc::address_in_use)
            return error;
        if (std::chrono::steady_clock::now() >= end)
            return std::make_error_code(std::errc::timed_out);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    held[handle] = name;
    return {};
}
