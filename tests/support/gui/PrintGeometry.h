#pragma once

#include "values/geometry/MRect.h"

#include <ostream>

// Printers, so that failed expectations show numbers instead of bytes.

inline void PrintTo(const MPoint& point, std::ostream* out)
{
    *out << point.x << ", " << point.y;
}

inline void PrintTo(const MRect& rect, std::ostream* out)
{
    *out << rect.left << ' ' << rect.top << ' ' << rect.width << ' ' << rect.height;
}

inline void PrintTo(const MSize& size, std::ostream* out)
{
    *out << size.width << " x " << size.height;
}
