#include "dsp/MEnvelope.h"

#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "dsp/MEnvelopeComputer.h"

#include <algorithm>
#include <cmath>

template <>
const MEnumNames& GetEnumNames<MEnvelopeGraphType>()
{
    static constexpr const char* items[] = { "Mode 1", "Mode 2", "Mode 3", "Free 1", "Double 1", "Smooth 1", "Smooth 2",
        "Stairs", "Pulses", "Saw", "Triangles", "Sines" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MEnvelopeSmoothingType>()
{
    static constexpr const char* items[] = { "Mode 1", "Mode 2" };
    static constexpr MEnumNames names{ items };
    return names;
}

static int RoundToInteger(double x)
{
    return static_cast<int>(RoundHalfUp(x));
}

int MEnvelope::Point::GetRepeatCount() const
{
    return std::max(1, RoundToInteger(64 * c * c));
}

MString MEnvelope::Point::GetCurvatureText() const
{
    const int percents = RoundToInteger(100 * c);
    const int count = GetRepeatCount();
    const auto countText
        = [count](const char* one, const char* many) { return Format("{0} {1}", count, count == 1 ? one : many); };
    switch (type) {
    case MEnvelopeGraphType::Quadratic:
    case MEnvelopeGraphType::Quartic:
    case MEnvelopeGraphType::Power:
    case MEnvelopeGraphType::Double:
        return Format("{0}%", percents);
    case MEnvelopeGraphType::Free:
        return Format("{0}% x {1}%", RoundToInteger(100 * cx), percents);
    case MEnvelopeGraphType::Stairs:
        return countText("stair", "stairs");
    case MEnvelopeGraphType::Pulses:
        return countText("pulse", "pulses");
    case MEnvelopeGraphType::Saw:
        return countText("tooth", "teeth");
    case MEnvelopeGraphType::Triangles:
        return countText("triangle", "triangles");
    case MEnvelopeGraphType::Sines:
        return countText("wave", "waves");
    case MEnvelopeGraphType::SmoothBySegments:
    case MEnvelopeGraphType::SmoothByPoints:
        break;
    }
    return {};
}

void MEnvelope::AddEndPoints(double firstY, double lastY)
{
    Point end;
    end.flags |= Point::XFixed;
    end.x = minX;
    end.y = firstY;
    points.push_back(end);
    end.x = maxX;
    end.y = lastY;
    points.push_back(end);
}

void MEnvelope::ScalePointsToRange()
{
    if (points.empty())
        return;
    const auto [lowest, highest] = std::ranges::minmax(points, {}, &Point::y);
    const double spread = highest.y - lowest.y;
    if (spread <= 1e-20)
        return;
    for (Point& point : points)
        point.y = std::lerp(minY, maxY, (point.y - lowest.y) / spread);
}

void MEnvelope::ClampPoints()
{
    for (Point& point : points) {
        point.x = std::max(minX, std::min(point.x, maxX));
        point.y = std::max(minY, std::min(point.y, maxY));
    }
    // Of points at one place, those that can't move at all come first.
    std::stable_sort(points.begin(), points.end(), [](const Point& a, const Point& b) {
        const auto isPinned = [](const Point& p) { return p.Has(Point::XFixed) && p.Has(Point::YFixed); };
        return a.x != b.x ? a.x < b.x : isPinned(a) && !isPinned(b);
    });

    // Points at one place are moved apart, as far as they may be moved; those without room are dropped.
    for (std::size_t i = 0; i < points.size();) {
        Point& point = points[i];
        bool hasRoom = true;
        if (!point.Has(Point::XFixed) && !point.Has(Point::Locked)) {
            if (i > 0 && points[i - 1].x >= point.x) {
                point.x = points[i - 1].x + minimalDistance;
                hasRoom = point.x <= maxX;
            }
            if (hasRoom && i + 1 < points.size() && point.x >= points[i + 1].x) {
                point.x = points[i + 1].x - minimalDistance;
                hasRoom = point.x >= minX;
                if (i > 0)
                    point.x = std::max(point.x, points[i - 1].x);
            }
        }
        if (hasRoom)
            ++i;
        else
            points.erase(points.begin() + i);
    }
}

MEnvelope::SmoothingBounds MEnvelope::GetSmoothingBounds(std::size_t index) const
{
    const Point& point = points[index];
    const bool isFirst = index == 0, isLast = index + 1 == points.size();
    double left = isFirst ? 0 : (point.x - points[index - 1].x) / 2;
    double right = isLast ? left : (points[index + 1].x - point.x) / 2;
    if (isFirst)
        left = right;
    if (point.Has(Point::EqualSmoothingExtent))
        left = right = std::min(left, right);
    return { left, right };
}

int MEnvelope::CountSelected() const
{
    return static_cast<int>(std::ranges::count_if(points, [](const Point& p) { return p.Has(Point::Selected); }));
}

void MEnvelope::SelectAll()
{
    for (Point& point : points)
        point.Set(Point::Selected, true);
}

void MEnvelope::DeselectAll()
{
    for (Point& point : points)
        point.Set(Point::Selected, false);
}

double MEnvelope::EvaluateAt(double x) const
{
    MEnvelopeComputer computer;
    computer.Prepare(*this);
    return computer.ComputeAt(x);
}
