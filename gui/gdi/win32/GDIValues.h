#pragma once

#include "platform/os/win32/WindowsHeader.h"
#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

// Conversions between the toolkit's rectangles and colours and those of GDI.

inline RECT ToRECT(const MRect& area)
{
    return { area.left, area.top, area.left + area.width, area.top + area.height };
}

inline MRect FromRECT(const RECT& area)
{
    return { area.left, area.top, area.right - area.left, area.bottom - area.top };
}

inline COLORREF ToCOLORREF(MColor color)
{
    return RGB(color.red, color.green, color.blue);
}
