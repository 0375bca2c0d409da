#include "adapter/special/MSpecialEnvelope.h"

#include "core/text/MFormat.h"

namespace {

// The point stays between its neighbours, so all points keep their indices.
void MovePointSideways(MEnvelope& curve, std::size_t index, double position)
{
    const bool isLast = index + 1 == curve.points.size();
    const double left = index > 0 ? curve.points[index - 1].x + MEnvelope::minimalDistance : curve.minX;
    const double right = isLast ? curve.maxX : curve.points[index + 1].x - MEnvelope::minimalDistance;
    if (left <= right)
        curve.points[index].x = std::clamp(MRange{ curve.minX, curve.maxX }.ValueAt(position), left, right);
}

MSpecialFieldGroup<MEnvelope> DescribePoints()
{
    using Point = MEnvelope::Point;
    MSpecialFieldGroup<MEnvelope> group;
    for (std::size_t i = 0; i < 5; ++i) {
        // A point with any of the flags ignores new values.
        const auto add = [&](const char* name, const MSetting& scale, int fixingFlags, auto get, auto set) {
            group.fields.push_back({ Format(name, static_cast<int>(i + 1)), &scale,
                [=](const MEnvelope& curve) {
                    return i < curve.points.size() ? std::optional(get(curve, curve.points[i])) : std::nullopt;
                },
                [=](MEnvelope& curve, double value) {
                    if ((curve.points[i].flags & (fixingFlags | Point::Locked)) == 0)
                        set(curve, curve.points[i], value);
                } });
        };
        add(
            "Point {0} X", unsignedPercents, Point::XFixed,
            [](const MEnvelope& curve, const Point& point) {
                return MRange{ curve.minX, curve.maxX }.PositionOf(point.x);
            },
            [i](MEnvelope& curve, Point&, double value) { MovePointSideways(curve, i, value); });
        add(
            "Point {0} Y", unsignedPercents, Point::YFixed,
            [](const MEnvelope& curve, const Point& point) {
                return MRange{ curve.minY, curve.maxY }.PositionOf(point.y);
            },
            [](MEnvelope& curve, Point& point, double value) {
                point.y = MRange{ curve.minY, curve.maxY }.ValueAt(value);
            });
        add(
            "Point {0} curvature", signedPercents, 0, [](const MEnvelope&, const Point& point) { return point.c; },
            [](MEnvelope&, Point& point, double value) { point.c = value; });
        add(
            "Point {0} smoothness", unsignedPercents, 0,
            [](const MEnvelope&, const Point& point) { return point.smoothX1; },
            [](MEnvelope&, Point& point, double value) { point.smoothX1 = point.smoothX2 = value; });
    }
    return group;
}

} // namespace

MSpecialEnvelope::MSpecialEnvelope(MPlugin& effect, MSpecialNames names, MEnvelope first)
    : MSpecialRecord(effect, std::move(names), std::move(first), { DescribePoints() })
{
}
