/*
 * Translates an envelope into screen positions and finds the part of it that lies under a pixel.
 * The painting and the hit tests take handle positions from the same methods, so what is seen is
 * what can be picked up. FindDraggable tries the hit tests in a fixed order, from points through
 * the handles to whole segments, and so decides which part wins where they overlap.
 */
#include "editors/shapes/envelope/MEnvelopeView.h"

#include "editors/shapes/envelope/EnvelopeEditing.h"

#include <cmath>

namespace {

int CountPixelsApart(MPoint a, MPoint b)
{
    // Takes the larger of the two distances, so a reach is a square around the pixel: 3 across and
    // 5 down counts as 5.
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
}

} // namespace

MPoint MEnvelopeView::GetPixel(int index) const
{
    return transform.ToWholePixel({ envelope.points[index].x, envelope.points[index].y });
}

std::optional<MPointD> MEnvelopeView::GetCurvatureHandle(int index) const
{
    const MEnvelope::Point& from = envelope.points[index];
    const auto& type = MEnvelopeComputer::GetSegmentType(from.type);
    // No segment starts at the last point, and a type that uses neither parameter has nothing to
    // drag.
    if (index + 1 == std::ssize(envelope.points) || (!type.usesX && !type.usesY))
        return {};
    const MEnvelope::Point& to = envelope.points[index + 1];
    // Maps parameters from -1 to 1 onto the way between the two points: cx = 0 and c = 0.5 stand
    // halfway across and at three quarters of the height difference.
    if (!type.hasHandleOnCurve)
        return MPointD{ std::lerp(from.x, to.x, (1 + from.cx) / 2), std::lerp(from.y, to.y, (1 + from.c) / 2) };
    const double middle = (from.x + to.x) / 2;
    // The two points may share one x, where the curve jumps and has no single height, so a very
    // narrow segment uses the mean.
    return MPointD{ middle, to.x - from.x < 1e-5 ? (from.y + to.y) / 2 : computer.ComputeAt(middle) };
}

MEnvelopeView::Columns MEnvelopeView::GetSmoothingHandles(int index) const
{
    const MEnvelope::Point& point = envelope.points[index];
    // The smoothing values are shares of these bounds. At scale 1 a point in column 100 has its
    // handles at 92 or less and at 108 or more.
    const auto [left, right] = envelope.GetSmoothingBounds(index);
    const int column = GetPixel(index).x;
    // Without smoothing the handles stand beside the point, where they can be picked up.
    return { std::min(column - Scale(8), MGraphTransform::Round(transform.ToPixelX(point.x - point.smoothX1 * left))),
        std::max(
            column + Scale(8), MGraphTransform::Round(transform.ToPixelX(point.x + point.RightSmoothing() * right))) };
}

// Finds the nearest point: those of a drawn curve stand closer together than the mouse's reach.
std::optional<int> MEnvelopeView::HitTestPoint(MPoint pixel) const
{
    std::optional<int> nearest;
    int reach = Scale(5);
    for (int index = 0; index < std::ssize(envelope.points); ++index)
        if (const int distance = CountPixelsApart(GetPixel(index), pixel); distance <= reach) {
            nearest = index;
            // The next point must be strictly nearer, so the first of several equally near ones
            // wins. After an exact hit the reach is -1 and nothing else can match.
            reach = distance - 1;
        }
    return nearest;
}

std::optional<int> MEnvelopeView::HitTestCurvatureHandle(MPoint pixel) const
{
    for (int index = 0; index < std::ssize(envelope.points); ++index)
        if (const std::optional<MPointD> handle = GetCurvatureHandle(index))
            if (CountPixelsApart(transform.ToWholePixel(*handle), pixel) <= Scale(4))
                return index;
    return {};
}

std::optional<int> MEnvelopeView::HitTestSmoothingHandle(MPoint pixel) const
{
    if (envelope.points.size() < 2)
        return {};
    for (int index = 0; index < std::ssize(envelope.points); ++index) {
        if (std::abs(GetPixel(index).y - pixel.y) > Scale(5))
            continue;
        // The posts are painted outwards from the handle columns, hence the extra pixel on both
        // sides.
        if (const auto [left, right] = GetSmoothingHandles(index);
            pixel.x >= left - Scale(1) && pixel.x <= right + Scale(1))
            return index;
    }
    return {};
}

std::optional<int> MEnvelopeView::HitTestSegment(MPoint pixel) const
{
    const auto& points = envelope.points;
    const double x = transform.ToValueX(pixel.x);
    // The points must be sorted by x. With points at 0, 0.5 and 1 and the mouse at 0.7, next is
    // the third point, so the segment starts at index 1. Before the first point, or from the last
    // one on, there is no segment.
    const auto next = std::ranges::upper_bound(points, x, {}, &MEnvelope::Point::x);
    if (next == points.begin() || next == points.end())
        return {};
    if (std::abs(MGraphTransform::Round(transform.ToPixelY(computer.ComputeAt(x))) - pixel.y) > Scale(2))
        return {};
    return static_cast<int>(next - points.begin()) - 1;
}

MEnvelopeView::Hit MEnvelopeView::FindDraggable(MPoint pixel) const
{
    const auto isFree = [&](int index) { return !envelope.points[index].Has(MEnvelope::Point::Locked); };
    // A hit that can't be dragged doesn't end the search: under a locked point, a handle or
    // segment of another point may still be found.
    if (const auto index = HitTestPoint(pixel); index && CanDrag(envelope.points[*index]))
        return { Part::Point, *index };
    if (const auto index = HitTestCurvatureHandle(pixel); index && isFree(*index))
        return { Part::Curvature, *index };
    if (const auto index = HitTestSmoothingHandle(pixel); index && isFree(*index))
        return { pixel.x < GetPixel(*index).x ? Part::LeftSmoothing : Part::RightSmoothing, *index };
    // A segment hangs on both its ends, so a lock on either of them rules it out. The index after
    // it exists because HitTestSegment finds only segments between two points.
    if (const auto index = HitTestSegment(pixel); index && isFree(*index) && isFree(*index + 1))
        return { Part::Segment, *index };
    return {};
}
