/*
 * Passes drawing calls on to `inner` after adding `origin` to their positions: rectangles, points
 * and the heights of columns. Colours, modes, radii, line widths and positions inside a source
 * picture go through unchanged, as they don't depend on where the drawing stands. Lists come as
 * read-only spans, so they are copied before they are moved.
 */
#include "gui/draw/MOffsetDrawer.h"

#include <climits>
#include <vector>

MSize MOffsetDrawer::GetSize() const
{
    // Each direction falls back on its own. With an origin of (10, 20) and a size of 0 by 50 in an
    // inner drawer 200 wide, the result is 190 by 50.
    return { size.width ? size.width : inner.GetWidth() - origin.x,
        size.height ? size.height : inner.GetHeight() - origin.y };
}

void MOffsetDrawer::BitBlt(const MRect& destination, const MBitmap& source, MPoint from, Alpha alpha, MColorOp mode)
{
    inner.BitBlt(destination.Moved(origin), source, from, alpha, mode);
}

void MOffsetDrawer::AlphaMask(
    const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode)
{
    inner.AlphaMask(destination.Moved(origin), mask, from, color, mode);
}

void MOffsetDrawer::StretchBlt(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    inner.StretchBlt(destination.Moved(origin), source, part, alpha, mode);
}

void MOffsetDrawer::LineTo(MPoint point, MColor color, MColorOp mode)
{
    inner.LineTo(ToInner(point), color, mode);
}

void MOffsetDrawer::LineToF(MPointD point, MColor color, MColorOp mode)
{
    inner.LineToF(ToInner(point), color, mode);
}

void MOffsetDrawer::SmoothLine(std::span<const MPointD> points, double width, MColor color)
{
    std::vector<MPointD> moved(points.begin(), points.end());
    for (MPointD& point : moved)
        point = ToInner(point);
    inner.SmoothLine(moved, width, color);
}

void MOffsetDrawer::FillColumns(int left, std::span<const double> ends, double base, MColor color)
{
    // The ends are y values, so they and `base` move by origin.y, and `left` alone carries the
    // shift in x. With an origin of (5, 10), left 3, an end of 20 and a base of 40 become 8, 30
    // and 50: the column stays 20 high.
    std::vector<double> moved(ends.begin(), ends.end());
    for (double& end : moved)
        end += origin.y;
    inner.FillColumns(left + origin.x, moved, base + origin.y, color);
}

void MOffsetDrawer::Rectangle(const MRect& rect, MColor color, MColorOp mode)
{
    inner.Rectangle(rect.Moved(origin), color, mode);
}

void MOffsetDrawer::FillRectangle(const MRect& rect, MColor color, MColorOp mode)
{
    inner.FillRectangle(rect.Moved(origin), color, mode);
}

void MOffsetDrawer::RoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode)
{
    inner.RoundRectangle(rect.Moved(origin), radius, color, mode);
}

void MOffsetDrawer::FillRoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode)
{
    inner.FillRoundRectangle(rect.Moved(origin), radius, color, mode);
}

void MOffsetDrawer::Circle(MPoint center, int radius, MColor color, MColorOp mode)
{
    inner.Circle(ToInner(center), radius, color, mode);
}

void MOffsetDrawer::FillCircle(MPoint center, int radius, MColor color, MColorOp mode)
{
    inner.FillCircle(ToInner(center), radius, color, mode);
}

void MOffsetDrawer::FillPolygon(std::span<const MPoint> points, MColor color, MColorOp mode)
{
    std::vector<MPoint> moved(points.begin(), points.end());
    for (MPoint& point : moved)
        point = ToInner(point);
    inner.FillPolygon(moved, color, mode);
}

// The points of a zoomed graph may lie at the limits of int, so the sum is clamped.
MPoint MOffsetDrawer::ToInner(MPoint point) const
{
    // `a` is 64 bits wide, which makes the whole sum so: in int it would overflow before the clamp
    // could act. INT_MAX + 10 becomes INT_MAX.
    const auto add
        = [](std::int64_t a, int b) { return static_cast<int>(std::clamp<std::int64_t>(a + b, INT_MIN, INT_MAX)); };
    return { add(point.x, origin.x), add(point.y, origin.y) };
}
