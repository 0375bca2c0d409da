#pragma once

#include "values/geometry/MPoint.h"
#include "values/geometry/MSize.h"

// An area of whole pixels. Right() and Bottom() are the last column and row that belong to it.
struct MRect {
    int left = 0;
    int top = 0;
    int width = 0;
    int height = 0;

    static constexpr MRect At(MPoint position, MSize size)
    {
        return { position.x, position.y, size.width, size.height };
    }
    static constexpr MRect OfSize(MSize size) { return At({}, size); }
    // All four edges are inclusive.
    static constexpr MRect FromEdges(int left, int top, int right, int bottom)
    {
        return { left, top, right - left + 1, bottom - top + 1 };
    }

    constexpr int Right() const { return left + width - 1; }
    constexpr int Bottom() const { return top + height - 1; }
    constexpr MPoint Position() const { return { left, top }; }
    constexpr MPoint Center() const { return { (left + Right()) / 2, (top + Bottom()) / 2 }; }
    constexpr MSize Size() const { return { width, height }; }
    constexpr bool IsEmpty() const { return Size().IsEmpty(); }

    constexpr bool Contains(MPoint point) const
    {
        return point.x >= left && point.x <= Right() && point.y >= top && point.y <= Bottom();
    }
    constexpr bool Contains(const MRect& other) const { return other.IsEmpty() || Intersected(other) == other; }
    constexpr bool Intersects(const MRect& other) const { return !Intersected(other).IsEmpty(); }

    constexpr MRect Moved(MPoint by) const { return At(Position() + by, Size()); }
    // The rectangle moved into the area by the shortest distance. If it is too large, its top left corner ends up
    // inside.
    constexpr MRect MovedInto(const MRect& area) const
    {
        return { std::max(area.left, std::min(left, area.Right() + 1 - width)),
            std::max(area.top, std::min(top, area.Bottom() + 1 - height)), width, height };
    }
    // The rectangle inset on every side; negative amounts enlarge it.
    constexpr MRect Shrunk(int x, int y) const { return { left + x, top + y, width - 2 * x, height - 2 * y }; }

    // The intersection; MRect{} when there is none.
    constexpr MRect Intersected(const MRect& other) const
    {
        const int x = std::max(left, other.left);
        const int y = std::max(top, other.top);
        const int right = std::min(Right(), other.Right());
        const int bottom = std::min(Bottom(), other.Bottom());
        return right < x || bottom < y ? MRect{} : FromEdges(x, y, right, bottom);
    }

    // The bounding rectangle of both; an empty rectangle is ignored.
    constexpr MRect United(const MRect& other) const
    {
        if (IsEmpty() || other.IsEmpty())
            return IsEmpty() ? other : *this;
        return FromEdges(std::min(left, other.left), std::min(top, other.top), std::max(Right(), other.Right()),
            std::max(Bottom(), other.Bottom()));
    }

    bool operator==(const MRect&) const = default;
};
