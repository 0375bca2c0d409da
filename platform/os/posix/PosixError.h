#pragma once

#include <cerrno>
#include <system_error>

// Turns errno into an error code if the call failed.
inline std::error_code PosixResult(bool succeeded)
{
    return succeeded ? std::error_code() : std::error_code(errno, std::system_category());
}
