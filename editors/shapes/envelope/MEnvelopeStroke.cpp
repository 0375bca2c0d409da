/*
 * Applies one mouse step of freehand drawing or erasing to an envelope. FindSweptPoints picks the
 * points in the columns passed since the last step. DrawAt then clears or moves them and inserts a
 * point at the mouse, while ErasePointsInColumns only deletes. The steps join without gaps only if
 * lastColumn is the column where the step before ended.
 */
#include "editors/shapes/envelope/MEnvelopeStroke.h"

#include "editors/shapes/envelope/EnvelopeEditing.h"

#include <algorithm>
#include <cmath>

namespace {

// The points from where the last step ended to a little ahead of the mouse. A mouse beyond a border counts as on it.
MPointIndices FindSweptPoints(const MEnvelopeStroke& stroke, const MEnvelope& envelope, bool isSnapped)
{
    constexpr int reach = 3;
    const auto toColumn = [&](double x) { return MGraphTransform::Round(stroke.transform.ToPixelX(x)); };
    const int column = stroke.pixel.x;
    // From column 100 to 110 the sweep covers 101 to 113, and from 100 to 90 it covers 87 to 99.
    // The last column is left out, so the point placed there by the step before survives. A mouse
    // that stays in its column sweeps 3 to both sides.
    int left = column > stroke.lastColumn ? stroke.lastColumn + 1 : column - reach;
    int right = column < stroke.lastColumn ? stroke.lastColumn - 1 : column + reach;
    if (isSnapped) {
        // With snapping, the ends move to the columns they snap to, and one more column on each
        // side makes up for rounding.
        left = toColumn(stroke.toSnappedValue({ left, 0 }).x) - 1;
        right = toColumn(stroke.toSnappedValue({ right, 0 }).x) + 1;
    }
    left = std::min(left, toColumn(envelope.maxX));
    right = std::max(right, toColumn(envelope.minX));

    MPointIndices swept;
    for (int index = 0; index < std::ssize(envelope.points); ++index)
        if (const int x = toColumn(envelope.points[index].x); x >= left && x <= right)
            swept.push_back(index);
    return swept;
}

// A straight stroke needs no points but its ends.
void DeleteIfOnLine(MEnvelope& envelope, const MGraphTransform& transform, int index)
{
    if (index < 1 || index + 1 >= std::ssize(envelope.points))
        return;
    const auto at = [&](int i) { return transform.ToPixel({ envelope.points[i].x, envelope.points[i].y }); };
    const MPointD before = at(index - 1), point = at(index), after = at(index + 1);
    // Compares the point with the straight line between its neighbours, in pixels. With neighbours
    // at (0, 10) and (20, 20) the line passes (10, 15), so a point at (10, 15.3) goes and one at
    // (10, 16) stays.
    if (std::abs(std::lerp(before.y, after.y, (point.x - before.x) / (after.x - before.x)) - point.y) < 0.5)
        DeletePoints(envelope, { index });
}

} // namespace

void MEnvelopeStroke::DrawAt(MEnvelope& envelope, int maximalPointCount) const
{
    using Point = MEnvelope::Point;
    const MPointD place = toSnappedValue(pixel);
    const bool isSnapped = envelope.snapToGridX != 0;
    const MPointIndices swept = FindSweptPoints(*this, envelope, isSnapped);
    bool hasMetPoint = false;
    for (const int index : swept) {
        Point& point = envelope.points[index];
        // Without snapping, deletable points are skipped because they are removed below. Points
        // with a fixed height aren't counted as met, so a new point can still be inserted near
        // them.
        if (point.Has(Point::YFixed) || (CanDelete(point) && !isSnapped))
            continue;
        if (!point.Has(Point::Locked))
            point.y = place.y;
        hasMetPoint = true;
    }
    // This must come before the erasing of twins, which shifts the indices held in swept.
    if (!isSnapped)
        DeletePoints(envelope, swept);

    const auto areTwins = [](const Point& a, const Point& b) { return a.x == b.x && a.y == b.y && CanDelete(b); };
    envelope.points.erase(std::unique(envelope.points.begin(), envelope.points.end(), areTwins), envelope.points.end());

    // With snapping, a quick stroke meets points on its way and still needs one where it ends.
    if ((hasMetPoint && !isSnapped) || std::ssize(envelope.points) >= maximalPointCount)
        return;
    const auto isAtPlace = [&](const Point& point) { return std::abs(point.x - place.x) <= transform.StepX(); };
    if (isSnapped && std::ranges::any_of(envelope.points, isAtPlace))
        return;
    // The point behind the new one, seen in the direction of the stroke, now has a neighbour on
    // both sides and can be tested. A step within the same column has no direction and skips this.
    if (const std::optional<int> index = InsertPoint(envelope, place); index && pixel.x != lastColumn)
        DeleteIfOnLine(envelope, transform, pixel.x > lastColumn ? *index - 1 : *index + 1);
}

void MEnvelopeStroke::ErasePointsInColumns(MEnvelope& envelope) const
{
    // Passes no snapping, so erasing follows the mouse's own columns even with a grid.
    DeletePoints(envelope, FindSweptPoints(*this, envelope, false));
}
