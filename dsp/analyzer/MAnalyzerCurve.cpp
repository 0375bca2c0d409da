#include "dsp/analyzer/MAnalyzerCurve.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int lastPoint = displayPointCount - 1;

int GetPointBefore(double position)
{
    return position > 0 ? static_cast<int>(std::min(position * lastPoint, lastPoint - 1.0)) : 0;
}

} // namespace

double FindVertex(double before, double level, double after)
{
    const double bend = before - 2 * level + after;
    return bend < 0 ? (before - after) / (2 * bend) : 0;
}

void MAnalyzerCurve::Update(const MSpectrum& spectrum, double decay)
{
    VectorMultiply(held.data(), displayPointCount, static_cast<float>(std::sqrt(decay)));
    VectorMaximum(held.data(), held.data(), spectrum.data(), displayPointCount);
    values = held;
}

float MAnalyzerCurve::GetMaximum() const
{
    return VectorMaximum(values.data(), displayPointCount);
}

double MAnalyzerCurve::FindOriginalPeak(int point) const
{
    while (point > 0 && held[point - 1] > held[point])
        --point;
    while (point < lastPoint && held[point + 1] > held[point])
        ++point;
    const auto getLevel = [this](int at) { return std::log(std::max(held[at], 1e-20f)); };
    const bool isInside = point > 0 && point < lastPoint;
    return isInside ? point + FindVertex(getLevel(point - 1), getLevel(point), getLevel(point + 1)) : point;
}

void MAnalyzerCurve::Normalize(float reference)
{
    if (reference > 1e-6f)
        VectorMultiply(values.data(), displayPointCount, 1 / reference);
}

float MAnalyzerCurve::GetValueAt(double position) const
{
    const int point = GetPointBefore(position);
    const auto part = static_cast<float>(std::clamp(position * lastPoint - point, 0.0, 1.0));
    return std::lerp(values[point], values[point + 1], part);
}

float MAnalyzerCurve::GetPeakAt(double position) const
{
    const int point = GetPointBefore(position);
    return std::max(values[point], values[point + 1]);
}

float MAnalyzerCurve::GetPeakAround(double position, int reach) const
{
    const int point = GetPointBefore(position);
    const int first = std::max(0, point - reach), last = std::min(lastPoint, point + reach);
    return first <= last ? VectorMaximum(values.data() + first, last - first + 1) : 0;
}
