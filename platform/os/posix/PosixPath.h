#pragma once

#include <string>
#include <string_view>
#include <system_error>

// File names on this side are UTF-8. Text that isn't valid becomes an empty name, which no call accepts.
std::string ToPosixPath(std::u16string_view path);
std::u16string FromPosixPath(std::string_view path);

// The error of the last call when it failed, none otherwise.
inline std::error_code PosixResult(bool succeeded)
{
    return succeeded ? std::error_code() : std::error_code(errno, std::system_category());
}
