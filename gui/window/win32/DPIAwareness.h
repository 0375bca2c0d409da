#pragma once

#include "platform/os/win32/WindowsHeader.h"

// Windows scales what a program or host doesn't scale itself, and counts its pixels as if it didn't. Which windows that
// are depends on the DPI awareness of each one, and what a thread is told about them on its own.
namespace DPIAwareness {

// Gives the calling thread the awareness of a window, and returns its former one. Null, which changes nothing, stands
// for a window that is gone, and for everything before Windows 10.
HANDLE Adopt(HWND window);
void Restore(HANDLE former);

// Whether the calling thread has the awareness of a window.
bool IsThatOf(HWND window);

} // namespace DPIAwareness
