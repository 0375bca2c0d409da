#include "engine/GainSum.h"

#include "dsp/BiquadPower.h"
#include "engine/BandPoint.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace ValtrixProcessorFilters;

GainSum::GainSum(double sampleRate)
{
    // From 20 Hz to just below half the sample rate. Resonances are equally wide on the scale of this tangent, while in
    // hertz they get ever narrower towards the top.
    double tangent = std::tan(std::numbers::pi * lowestAudibleFrequency / sampleRate);
    const double step = std::pow(100 / tangent, 1.0 / static_cast<double>(versines.size() - 1));
    for (float& versine : versines) {
        versine = static_cast<float>(2 / (1 + 1 / (tangent * tangent)));
        tangent *= step;
    }
    powers.fill(1);
}

double GainSum::Add(FilterKind kind, double gain, const BandShape& shape)
{
    constexpr double limit = BandPoint::maximalGain, tolerance = 0.01; // dB
    if (gain == 0)
        return 0;
    filter.DesignHighOrder(kind, gain, shape);
    struct Place {
        double gain, height;
    };
    Place next{ gain, MeasureWith(gain) };
    if (!isEmpty && next.height > limit + tolerance) {
        if (height > limit - tolerance)
            return 0;
        // The height rises almost evenly with the gain, so it takes few estimates to find where they meet the limit.
        Place low{ 0, height }, high = next;
        for (int i = 0; i < 8 && std::abs(next.height - limit) > tolerance; ++i) {
            next.gain = std::lerp(low.gain, high.gain, (limit - low.height) / (high.height - low.height));
            next.height = MeasureWith(next.gain);
            (next.height > limit ? high : low) = next;
        }
    }
    powers = nextPowers;
    height = next.height;
    isEmpty = false;
    return next.gain;
}

double GainSum::MeasureWith(double gain)
{
    filter.SetGain(gain);
    nextPowers = powers;
    for (const auto& section : filter.GetSections()) {
        const BiquadPower<float> power(section.coefficients);
        for (std::size_t i = 0; i < versines.size(); ++i)
            nextPowers[i] *= power.GetAt(versines[i]);
    }
    const auto count = static_cast<int>(nextPowers.size());
    const float highest = VectorMaximum(nextPowers.data(), count), lowest = VectorMinimum(nextPowers.data(), count);
    return 10 * std::log10(std::max(highest, 1 / lowest));
}
