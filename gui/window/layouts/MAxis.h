#pragma once

#include "values/geometry/MRect.h"

enum class MAxis { Horizontal, Vertical };

constexpr MAxis Across(MAxis axis)
{
    return axis == MAxis::Horizontal ? MAxis::Vertical : MAxis::Horizontal;
}

// The part of a size or point that lies along an axis, so that one function serves both.
constexpr int& Along(MAxis axis, MSize& size)
{
    return axis == MAxis::Horizontal ? size.width : size.height;
}
constexpr int Along(MAxis axis, const MSize& size)
{
    return axis == MAxis::Horizontal ? size.width : size.height;
}
constexpr int Along(MAxis axis, MPoint point)
{
    return axis == MAxis::Horizontal ? point.x : point.y;
}

// The piece of an area that begins at start and is as wide across the axis as the area is.
constexpr MRect SliceAlong(MAxis axis, const MRect& area, int start, int extent)
{
    return axis == MAxis::Horizontal ? MRect{ start, area.top, extent, area.height }
                                     : MRect{ area.left, start, area.width, extent };
}
