#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <system_error>

inline std::error_code WindowsError(DWORD code)
{
    return { static_cast<int>(code), std::system_category() };
}

// The error of the last call when it failed, none otherwise.
inline std::error_code WindowsResult(bool succeeded)
{
    return succeeded ? std::error_code() : WindowsError(GetLastError());
}
