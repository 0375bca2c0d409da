#pragma once

#include "platform/os/win32/WindowsHeader.h"

inline DWORD ToWindowsTimeout(int timeout)
{
    return timeout < 0 ? INFINITE : static_cast<DWORD>(timeout);
}
