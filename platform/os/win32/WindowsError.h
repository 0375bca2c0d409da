#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <system_error>

inline std::error_code WindowsError(DWORD code)
{
    return { static_cast<int>(code), std::system_category() };
}

// Turns GetLastError into an error code if the call failed.
inline std::error_code WindowsResult(bool succeeded)
{
    return succeeded ? std::error_code() : WindowsError(GetLastError());
}
