#include "values/MValueFrequency.h"

#include "values/descriptions/MRange.h"
#include "values/descriptions/TextCallbacks.h"

#include <algorithm>
#include <cmath>

MValueFrequency::MValueFrequency(MValueStorage<double> hertz, double minimum, double maximum)
    : MValueNumber(hertz, minimum, maximum, &FrequencyTextCallback)
{
    SetSteps(1, 100);
}

double MValueFrequency::GetNormalized() const
{
    const double range = std::log10(maximum) - std::log10(minimum);
    return range == 0 ? 1 : MRange::ClampPosition((std::log10(GetValue()) - std::log10(minimum)) / range);
}

double MValueFrequency::ValueAt(double position) const
{
    const double lowest = std::log10(minimum);
    return std::pow(10, lowest + (std::log10(maximum) - lowest) * position);
}

bool MValueFrequency::Step(int count)
{
    return SetNormalized(std::clamp(GetNormalized() + count * 0.001, 0.0, 1.0));
}
