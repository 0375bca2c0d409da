#include "dsp/MEnvelopeComputer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

using Point = MEnvelope::Point;

constexpr double endless = std::numeric_limits<double>::infinity();

constexpr MEnvelopeComputer::SegmentType segmentTypes[] = {
    { .usesY = true, .hasHandleOnCurve = true, .description = "Fastest, minimal curvature freedom." },
    { .usesY = true, .hasHandleOnCurve = true, .description = "Fast, average curvature freedom." },
    { .usesY = true, .hasHandleOnCurve = true, .description = "Very slow, very high curvature freedom." },
    { .usesX = true, .usesY = true, .description = "Normal speed, curvature adjustable in both axes." },
    { .usesY = true, .hasHandleOnCurve = true, .description = "Double curved shape." },
    { .hasHandleOnCurve = true,
        .description = "Fast, no curvature, provides smooth connection between neighboring segments." },
    { .hasHandleOnCurve = true,
        .description = "Fast, no curvature, provides smooth connection between neighboring segments." },
    { .usesY = true, .description = "Stairs-like image, curvature controls number of stairs." },
    { .usesY = true, .description = "Pulses, curvature controls number of pulses." },
    { .usesY = true, .description = "Saw, curvature controls number of saw teeth." },
    { .usesY = true, .description = "Triangles, curvature controls number of triangles." },
    { .usesY = true, .description = "Sines, curvature controls number of waves." },
};

constexpr const char* smoothingDescriptions[] = {
    "Slower, but usually gives less unnecessary curving.",
    "Faster, but can give unnecessary curving.",
};

MEnvelopeCorner CornerOf(const Point& point)
{
    return { point.x, point.y };
}

bool AreTogether(const Point& a, const Point& b)
{
    return std::abs(a.x - b.x) <= 1e-8;
}

bool IsSmooth(const Point& point)
{
    return point.type == MEnvelopeGraphType::SmoothBySegments || point.type == MEnvelopeGraphType::SmoothByPoints;
}

bool IsRepeating(const Point& point)
{
    return point.type >= MEnvelopeGraphType::Stairs;
}

bool HasNeutralCurvature(const Point& point)
{
    const auto& type = MEnvelopeComputer::GetSegmentType(point.type);
    return (!type.usesX || std::abs(point.cx) <= 1e-20) && (!type.usesY || std::abs(point.c) <= 1e-20);
}

// The mean of the slopes to both neighbours. At a valley it is 0, so that the curve doesn't run below its points.
double SlopeByPoints(const Point& before, const Point& point, const Point& after)
{
    if (before.x == point.x || point.x == after.x || point.y - 1e-20 <= std::min(before.y, after.y))
        return 0;
    return 0.5 * ((point.y - before.y) / (point.x - before.x) + (after.y - point.y) / (after.x - point.x));
}

double FindTailStart(const MEnvelope& envelope)
{
    const auto& points = envelope.points;
    std::size_t first = points.size();
    while (first > 0 && std::abs(points[first - 1].y) < 1e-50)
        --first;
    if (first == points.size())
        return endless;
    // A rounded corner reaches 0 only at its right end.
    const bool hasCorner = first > 0 && !AreTogether(points[first - 1], points[first]);
    return points[first].x
        + (hasCorner ? points[first].RightSmoothing() * envelope.GetSmoothingBounds(first).right : 0);
}

// The slope between x and the very near x + distance.
double ComputeSlope(const auto& shape, double x, double distance)
{
    if constexpr (requires { shape.SlopeAt(x); })
        return shape.SlopeAt(x);
    else
        return (shape.At(x + distance) - shape.At(x)) / distance;
}

} // namespace

const MEnvelopeComputer::SegmentType& MEnvelopeComputer::GetSegmentType(MEnvelopeGraphType type)
{
    return segmentTypes[static_cast<int>(type)];
}

const char* MEnvelopeComputer::GetSmoothingDescription(MEnvelopeSmoothingType type)
{
    return smoothingDescriptions[static_cast<int>(type)];
}

double MEnvelopeComputer::Item::At(double x) const
{
    return std::visit([x](const auto& s) { return s.At(x); }, shape);
}

double MEnvelopeComputer::Item::LeftSlopeAt(double x) const
{
    return std::visit([x](const auto& s) { return ComputeSlope(s, x, -1e-10); }, shape);
}

double MEnvelopeComputer::Item::RightSlopeAt(double x) const
{
    return std::visit([x](const auto& s) { return ComputeSlope(s, x, 1e-10); }, shape);
}

void MEnvelopeComputer::Prepare(const MEnvelope& envelope)
{
    const auto& points = envelope.points;
    Reserve(points.size()); // first: without the memory, the old curve stays
    items.clear();
    cursor = 0;
    height = envelope.maxY - envelope.minY;
    tailStart = FindTailStart(envelope);
    if (points.size() < 2) {
        const double y = points.empty() ? (envelope.minY + envelope.maxY) / 2 : points[0].y;
        items.push_back({ endless, MEnvelopePolynomial::Constant(y) });
        return;
    }

    // Item i ends at point i; outside the points the curve goes on level.
    items.push_back({ points[0].x, MEnvelopePolynomial::Constant(points[0].y) });
    for (std::size_t i = 1; i < points.size(); ++i)
        items.push_back({ points[i].x, MakeSegment(points[i - 1], points[i]) });
    items.push_back({ endless, MEnvelopePolynomial::Constant(points.back().y) });

    ConnectSmoothSegments(points);

    // From the end, because a rounded corner becomes an item of its own.
    for (std::size_t i = points.size(); i-- > 0;)
        RoundCorner(envelope, i);
}

MEnvelopeComputer::Shape MEnvelopeComputer::MakeSegment(const Point& from, const Point& to)
{
    const MEnvelopeCorner start = CornerOf(from), end = CornerOf(to);
    const int count = from.GetRepeatCount();
    // Smooth segments stay level until their neighbours are known.
    if (AreTogether(from, to) || IsSmooth(from))
        return MEnvelopePolynomial::Constant(from.y);
    if (!IsRepeating(from) && HasNeutralCurvature(from))
        return MEnvelopePolynomial::Line(start, end);

    switch (from.type) {
    case MEnvelopeGraphType::Quadratic:
        return MEnvelopePolynomial::Quadratic(start, end, from.c);
    case MEnvelopeGraphType::Quartic:
        return MEnvelopePolynomial::Quartic(start, end, from.c);
    case MEnvelopeGraphType::Power:
        return MEnvelopePower(start, end, from.c);
    case MEnvelopeGraphType::Free: {
        const MEnvelopeCorner control{ start.x + (end.x - start.x) * (1 + from.cx) / 2,
            start.y + (end.y - start.y) * (1 + from.c) / 2 };
        return MEnvelopeBezier(start, control, end);
    }
    case MEnvelopeGraphType::Double:
        return MEnvelopeDouble(start, end, from.c);
    case MEnvelopeGraphType::Stairs:
        return MEnvelopeStairs(start, end, count);
    case MEnvelopeGraphType::Pulses:
        return MEnvelopePulses(start, end, count, from.c > 0);
    case MEnvelopeGraphType::Saw:
        return MEnvelopeSaw(start, end, count, from.c < 0);
    case MEnvelopeGraphType::Triangles:
        return MEnvelopeWave(start, end, count, from.c < 0, false);
    case MEnvelopeGraphType::Sines:
        return MEnvelopeWave(start, end, count, from.c < 0, true);
    case MEnvelopeGraphType::SmoothBySegments:
    case MEnvelopeGraphType::SmoothByPoints:
        break;
    }
    return MEnvelopePolynomial::Constant(from.y);
}

double MEnvelopeComputer::LimitSlope(double slope, double width) const
{
    const double limit = 8 * height / width;
    return std::max(-limit, std::min(slope, limit));
}

void MEnvelopeComputer::ConnectSmoothSegments(const std::vector<Point>& points)
{
    for (std::size_t i = 1; i < points.size(); ++i) {
        const Point& from = points[i - 1];
        const Point& to = points[i];
        if (!IsSmooth(from) || AreTogether(from, to))
            continue;
        double fromSlope, toSlope;
        if (from.type == MEnvelopeGraphType::SmoothBySegments) {
            fromSlope = items[i - 1].LeftSlopeAt(from.x);
            toSlope = items[i + 1].RightSlopeAt(to.x);
        } else {
            fromSlope = SlopeByPoints(points[i > 1 ? i - 2 : 0], from, to);
            toSlope = SlopeByPoints(from, to, points[std::min(i + 1, points.size() - 1)]);
        }
        const double width = to.x - from.x;
        items[i].shape = MEnvelopePolynomial::Cubic(
            CornerOf(from), LimitSlope(fromSlope, width), CornerOf(to), LimitSlope(toSlope, width));
    }
}

void MEnvelopeComputer::RoundCorner(const MEnvelope& envelope, std::size_t index)
{
    const auto& points = envelope.points;
    const Point& point = points[index];
    const bool isFirst = index == 0, isLast = index + 1 == points.size();
    if (std::abs(point.smoothX1) < 1e-5 && std::abs(point.RightSmoothing()) < 1e-5)
        return;
    if ((!isFirst && AreTogether(points[index - 1], point)) || (!isLast && AreTogether(point, points[index + 1])))
        return;

    const auto [leftReach, rightReach] = envelope.GetSmoothingBounds(index);
    Item& before = items[index];
    const Item& after = items[index + 1];
    const double leftX = point.x - point.smoothX1 * leftReach;
    const double rightX = point.x + point.RightSmoothing() * rightReach;
    // Full smoothing reaches the middle of a segment, where stairs, pulses and saws often jump. The margin keeps
    // rounding, such as that of a stored document, from deciding which side of the jump counts.
    const double leftMargin = !isFirst && IsRepeating(points[index - 1]) ? 1e-8 * leftReach : 0;
    const double rightMargin = !isLast && IsRepeating(point) ? 1e-8 * rightReach : 0;
    const MEnvelopeCorner left{ leftX, before.At(leftX + leftMargin) };
    const MEnvelopeCorner right{ rightX, after.At(rightX + rightMargin) };
    // A level stretch has no corner, also where a segment misses its end by rounding.
    if (std::max(std::abs(left.y - point.y), std::abs(right.y - point.y)) <= 1e-12 * height)
        return;

    const double leftSlope = LimitSlope(before.LeftSlopeAt(left.x), right.x - left.x);
    const double rightSlope = LimitSlope(after.RightSlopeAt(right.x), right.x - left.x);
    Shape corner = MEnvelopePolynomial::Cubic(left, leftSlope, right, rightSlope);
    if (point.smoothingType == MEnvelopeSmoothingType::Tangents && leftSlope != rightSlope) {
        // Curve towards the place where the tangents cross, if that lies between the sides.
        const double distance = (left.y - right.y + (right.x - left.x) * rightSlope) / (rightSlope - leftSlope);
        if (distance >= 1e-10 && distance <= right.x - left.x - 1e-10)
            corner = MEnvelopeBezier(left, { left.x + distance, left.y + leftSlope * distance }, right);
    }
    before.end = left.x;
    items.insert(items.begin() + index + 1, { right.x, corner });
}

void MEnvelopeComputer::Seek(double x)
{
    // A binary search: levels jump across the whole curve from sample to sample, so a linear walk would take too long.
    const auto isBehind = [x](const Item& item) { return x >= item.end; };
    if (isBehind(items[cursor]) || (cursor > 0 && x < items[cursor - 1].end))
        cursor = std::partition_point(items.begin(), items.end() - 1, isBehind) - items.begin();
}

double MEnvelopeComputer::ComputeAt(double x)
{
    Seek(x);
    return items[cursor].At(x);
}

template <std::floating_point Value>
void MEnvelopeComputer::ComputeBlock(Value* output, double x, double step, int count)
{
    for (int done = 0; done < count;) {
        const double start = x + done * step;
        Seek(start);
        // How many values lie in this item.
        const double room = step > 0 ? std::ceil((items[cursor].end - start) / step) : 1;
        const int run = room < count - done ? std::max(1, static_cast<int>(room)) : count - done;
        std::visit(
            [&](const auto& shape) {
                for (int i = done; i < done + run; ++i)
                    output[i] = static_cast<Value>(shape.At(x + i * step));
            },
            items[cursor].shape);
        done += run;
    }
}

template void MEnvelopeComputer::ComputeBlock(float*, double, double, int);
template void MEnvelopeComputer::ComputeBlock(double*, double, double, int);
