#include "engine/GainSum.h"

#include "dsp/BiquadPower.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>

GainSum::GainSum(double sampleRate, bool hasNarrowResonances)
    : count(hasNarrowResonances ? 512 : 128)
{
    // From 20 Hz to just below half the sample rate. Resonances are equally wide on the scale of this tangent, while in
    // hertz they get ever narrower towards the top.
    double tangent = std::tan(std::numbers::pi * lowestAudibleFrequency / sampleRate);
    const double step = std::pow(100 / tangent, 1.0 / (count - 1));
    for (float& versine : std::span(versines).first(count)) {
        versine = static_cast<float>(2 / (1 + 1 / (tangent * tangent)));
        tangent *= step;
    }
}

double GainSum::GetHarmonicsFactor(std::span<BandRecord> records, double BandRecord::*gain) const
{
    if (records[0].*gain == 0)
        return 1;
    const Spectrum band = Measure(records.first(1), gain, 1);
    // A resonance can take the band itself further. The tolerance keeps a band near the limit from silencing harmonics
    // that hardly add to it.
    constexpr float tolerance = 0.3f;
    const float limit = std::max<float>(BandPoint::maximalGain, VectorMaxAbs(band.data(), count)) + tolerance;

    double factor = 1;
    // The response in dB is nearly proportional to the gains, so the first estimate is good. Resonances take a few
    // more.
    for (int i = 0; i < 8; ++i) {
        Spectrum excess = Measure(records.subspan(1), gain, factor);
        for (int k = 0; k < count; ++k)
            excess[k] = std::abs(excess[k]) / (limit - std::copysign(band[k], band[k] * excess[k]));
        const double last = factor;
        factor = std::min(1.0, factor / VectorMaximum(excess.data(), count));
        if (std::abs(factor - last) <= 0.03 * last)
            break;
    }
    return factor;
}

GainSum::Spectrum GainSum::Measure(std::span<BandRecord> records, double BandRecord::*gain, double factor) const
{
    Spectrum sum = {};
    for (BandRecord& record : records) {
        record.filter.SetGain(factor * record.*gain);
        Spectrum powers;
        powers.fill(1);
        for (const auto& section : record.filter.GetSections()) {
            const BiquadPower<float> power(section.coefficients);
            for (int i = 0; i < count; ++i)
                powers[i] *= power.GetAt(versines[i]);
        }
        VectorLogarithm(powers.data(), powers.data(), count);
        VectorAddScaled(sum.data(), powers.data(), count, 10 / std::numbers::ln10_v<float>);
    }
    return sum;
}
