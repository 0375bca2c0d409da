#pragma once

#include "core/text/MString.h"
#include "gui/gdi/win32/GDIValues.h"
#include "platform/os/win32/WindowsHeader.h"
#include "values/geometry/MRect.h"

#include <string>

// Conversions between the toolkit's values and those of Windows.

inline std::wstring ToWide(const MString& text)
{
    const std::u16string units = text.ToU16();
    return { units.begin(), units.end() };
}

inline MString FromWide(std::wstring_view text)
{
    return MString(std::u16string(text.begin(), text.end()));
}

// A window's rectangle on the screen; empty when the window is gone.
inline MRect GetScreenRectangle(HWND window)
{
    RECT area = {};
    GetWindowRect(window, &area);
    return FromRECT(area);
}

inline bool IsChildWindow(HWND window)
{
    return (GetWindowLongPtrW(window, GWL_STYLE) & WS_CHILD) != 0;
}

inline bool IsOfThisProcess(HWND window)
{
    DWORD process = 0;
    GetWindowThreadProcessId(window, &process);
    return process == GetCurrentProcessId();
}
