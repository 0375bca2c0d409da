#pragma once

#include <cerrno>
#include <system_error>

// The error of the last call when it failed, none otherwise.
inline std::error_code PosixResult(bool succeeded)
{
    return succeeded ? std::error_code() : std::error_code(errno, std::system_category());
}
