#pragma once

#include "values/MNameTable.h"

// Where something stands in its area: a horizontal place, a vertical one, or both together.
enum class MAlignment : std::uint8_t {
    Center = 0,
    Left = 1,
    Right = 2,
    Top = 4,
    LeftTop = 5,
    RightTop = 6,
    Bottom = 8,
    LeftBottom = 9,
    RightBottom = 10,
};

// 3 and 7 are no places.
inline constexpr const char* alignmentNames[] = { "center,center", "left,center", "right,center", "yyy", "center,top",
    "left,top", "right,top", "xxx", "center,bottom", "left,bottom", "right,bottom" };
template <>
inline constexpr MNameTable nameTable<MAlignment>{ .names = alignmentNames, .strictName = "MAlignment" };
