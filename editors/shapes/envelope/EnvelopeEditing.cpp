#include "editors/shapes/envelope/EnvelopeEditing.h"

#include "core/SharedRandom.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

MPointIndices KeepExisting(const MEnvelope& envelope, MPointIndices indices)
{
    std::erase_if(indices, [&](int index) { return index < 0 || index >= std::ssize(envelope.points); });
    return indices;
}

bool CanMoveSideways(const MEnvelope::Point& point)
{
    return !point.Has(MEnvelope::Point::XFixed) && !point.Has(MEnvelope::Point::Locked);
}

bool CanMoveUpAndDown(const MEnvelope::Point& point)
{
    return !point.Has(MEnvelope::Point::YFixed) && !point.Has(MEnvelope::Point::Locked);
}

// Limits a movement to how far the points can move together.
double LimitDelta(const MEnvelope& envelope, const MPointIndices& moving, double delta)
{
    const auto& points = envelope.points;
    const int side = delta < 0 ? -1 : 1;
    double distance = side * delta;
    for (const int index : moving) {
        const int neighbour = index + side;
        if (std::ranges::binary_search(moving, neighbour))
            continue;
        const double stop = neighbour < 0     ? envelope.minX
            : neighbour >= std::ssize(points) ? envelope.maxX
                                              : points[neighbour].x - side * MEnvelope::minimalDistance;
        distance = std::min(distance, std::max(0.0, side * (stop - points[index].x)));
    }
    return side * distance;
}

} // namespace

bool CanDelete(const MEnvelope::Point& point)
{
    return CanMoveSideways(point) && CanMoveUpAndDown(point);
}

bool CanDrag(const MEnvelope::Point& point)
{
    return CanMoveSideways(point) || CanMoveUpAndDown(point);
}

MPointIndices GetSelectedPoints(const MEnvelope& envelope)
{
    MPointIndices selected;
    for (int index = 0; index < std::ssize(envelope.points); ++index)
        if (envelope.points[index].Has(MEnvelope::Point::Selected))
            selected.push_back(index);
    return selected;
}

MPointIndices GetAllPoints(const MEnvelope& envelope)
{
    MPointIndices indices(envelope.points.size());
    std::iota(indices.begin(), indices.end(), 0);
    return indices;
}

MPointIndices GetSelectedOrAllPoints(const MEnvelope& envelope)
{
    return envelope.CountSelected() > 0 ? GetSelectedPoints(envelope) : GetAllPoints(envelope);
}

bool IsInRectangle(const MEnvelope::Point& point, MPointD corner, MPointD otherCorner)
{
    const auto isBetween
        = [](double value, double a, double b) { return value >= std::min(a, b) && value <= std::max(a, b); };
    return isBetween(point.x, corner.x, otherCorner.x) && isBetween(point.y, corner.y, otherCorner.y);
}

void ChangePoints(
    MEnvelope& envelope, const MPointIndices& indices, const std::function<void(MEnvelope::Point&)>& change)
{
    for (const int index : KeepExisting(envelope, indices))
        if (MEnvelope::Point& point = envelope.points[index]; !point.Has(MEnvelope::Point::Locked))
            change(point);
    envelope.ClampPoints();
}

std::optional<int> InsertPoint(MEnvelope& envelope, MPointD place)
{
    using Point = MEnvelope::Point;
    auto& points = envelope.points;
    Point added = { .x = std::max(envelope.minX, std::min(place.x, envelope.maxX)),
        .y = std::max(envelope.minY, std::min(place.y, envelope.maxY)) };
    const auto next = std::ranges::upper_bound(points, added.x, {}, &Point::x);
    if (next != points.begin())
        added.x = std::max(added.x, next[-1].x + MEnvelope::minimalDistance);
    const bool hasRoom
        = next == points.end() ? added.x <= envelope.maxX : added.x <= next->x - MEnvelope::minimalDistance;
    if (!hasRoom || std::ssize(points) >= maximalEnvelopePoints)
        return {};

    if (!points.empty()) {
        const Point& neighbour = next == points.begin() ? *next : next[-1];
        added.type = neighbour.type;
        added.smoothingType = neighbour.smoothingType;
        added.flags = neighbour.flags & (Point::OneSmoothing | Point::EqualSmoothingExtent);
    }
    const auto inserted = points.insert(next, added);
    return static_cast<int>(inserted - points.begin());
}

void DeletePoints(MEnvelope& envelope, const MPointIndices& indices)
{
    auto& points = envelope.points;
    int kept = 0;
    for (int index = 0; index < std::ssize(points); ++index)
        if (!CanDelete(points[index]) || !std::ranges::binary_search(indices, index))
            points[kept++] = points[index];
    points.resize(kept);
}

void DeleteSelected(MEnvelope& envelope)
{
    DeletePoints(envelope, GetSelectedPoints(envelope));
}

void MovePoints(MEnvelope& envelope, const MPointIndices& indices, MPointD delta)
{
    MPointIndices sideways = KeepExisting(envelope, indices);
    std::erase_if(sideways, [&](int index) { return !CanMoveSideways(envelope.points[index]); });
    delta.x = LimitDelta(envelope, sideways, delta.x);

    ChangePoints(envelope, indices, [&](MEnvelope::Point& point) {
        if (CanMoveSideways(point))
            point.x += delta.x;
        if (CanMoveUpAndDown(point))
            point.y += delta.y;
    });
}

MPointIndices DistributePoints(MEnvelope& envelope, const MPointIndices& indices)
{
    const MPointIndices existing = KeepExisting(envelope, indices);
    auto& points = envelope.points;
    const int last = static_cast<int>(existing.size()) - 1;
    for (int i = 1; i < last; ++i)
        if (MEnvelope::Point& point = points[existing[i]]; CanMoveSideways(point))
            point.x = std::lerp(points[existing.front()].x, points[existing.back()].x, static_cast<double>(i) / last);

    MPointIndices order = GetAllPoints(envelope);
    std::ranges::stable_sort(order, {}, [&](int index) { return points[index].x; });
    MPointIndices moved;
    for (int place = 0; place < std::ssize(order); ++place)
        if (std::ranges::binary_search(existing, order[place]))
            moved.push_back(place);
    envelope.ClampPoints();
    return moved;
}

void RandomizePoints(MEnvelope& envelope, const MPointIndices& indices)
{
    const double reach = (envelope.maxY - envelope.minY) * 0.1;
    ChangePoints(envelope, indices, [&](MEnvelope::Point& point) {
        if (CanMoveUpAndDown(point))
            point.y += (SharedRandom::Draw() - 16383) / 16384.0 * reach;
    });
}

void ClearCurvature(MEnvelope::Point& point)
{
    point.c = point.cx = 0;
}

void ClearSmoothing(MEnvelope::Point& point)
{
    point.smoothX1 = point.smoothX2 = 0;
}

void AddSmoothing(MEnvelope::Point& point, double amount)
{
    point.smoothX2 = std::clamp(point.RightSmoothing() + amount, 0.0, 1.0);
    point.smoothX1 = std::clamp(point.smoothX1 + amount, 0.0, 1.0);
}

void ReplaceBySteps(MEnvelope& envelope, std::span<const float> steps)
{
    auto& points = envelope.points;
    std::erase_if(points, [](const MEnvelope::Point& point) { return !point.Has(MEnvelope::Point::Locked); });
    for (std::size_t i = 0; i < steps.size(); ++i) {
        const double x = envelope.minX + static_cast<double>(i) / steps.size() * (envelope.maxX - envelope.minX);
        if (const std::optional<int> index = InsertPoint(envelope, { x, steps[i] })) {
            MEnvelope::Point& point = points[*index];
            point = { .x = point.x, .y = point.y, .type = MEnvelopeGraphType::Stairs };
        }
    }
}
