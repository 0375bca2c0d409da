#include "platform/os/MSystemSocket.h"

#include <utility>

MSystemSocket& MSystemSocket::operator=(MSystemSocket&& other) noexcept
{
    std::swap(handle, other.handle);
    return *this;
}
