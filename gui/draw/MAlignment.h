#pragma once

#include "values/descriptions/MEnumNames.h"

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

// The names of the values 3 and 7 are fillers: those are not valid alignments.
template <>
inline const MEnumNames& GetEnumNames<MAlignment>()
{
    static constexpr const char* items[] = { "center,center", "left,center", "right,center", "yyy", "center,top",
        "left,top", "right,top", "xxx", "center,bottom", "left,bottom", "right,bottom" };
    static constexpr MEnumNames names{ .names = items, .strictName = "MAlignment" };
    return names;
}
