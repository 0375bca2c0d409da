#pragma once

#include "core/text/MString.h"
#include "platform/os/win32/WindowsHeader.h"
#include "values/geometry/MRect.h"

#include <string>

// Our texts and rectangles as Windows wants them, and back.

inline std::wstring ToWide(const MString& text)
{
    const std::u16string units = text.ToU16();
    return { units.begin(), units.end() };
}

inline MString FromWide(std::wstring_view text)
{
    return MString(std::u16string(text.begin(), text.end()));
}

inline RECT ToRECT(const MRect& area)
{
    return { area.left, area.top, area.left + area.width, area.top + area.height };
}

inline MRect FromRECT(const RECT& area)
{
    return { area.left, area.top, area.right - area.left, area.bottom - area.top };
}

// Empty when the window is gone.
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
