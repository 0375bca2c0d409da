#include "dsp/generator/MHarmonicSeries.h"

#include "platform/signal/MRealFFT.h"

#include <algorithm>
#include <cmath>
#include <numbers>

MHarmonicSeries MHarmonicSeries::FromPeriod(const MWave& period)
{
    std::vector<float> spectrum(period.begin(), period.end());
    MRealFFT(waveLength).Forward(spectrum.data());

    MHarmonicSeries series;
    for (int k = 0; k < maximalCount; ++k) {
        const double real = spectrum[2 * k + 2], imaginary = spectrum[2 * k + 3];
        series.magnitudes[k] = static_cast<float>(std::sqrt(std::hypot(real, imaginary)));
        // The transform gives the phase of a cosine, which is a quarter turn behind that of the sine.
        const double turns = std::fmod(std::atan2(imaginary, real) / (2 * std::numbers::pi) + 1.25, 1);
        series.phases[k] = turns < 0.99999 ? static_cast<float>(turns) : 0;
    }

    const auto [weakest, strongest] = std::ranges::minmax(series.magnitudes);
    for (int k = 0; k < maximalCount; ++k) {
        float& magnitude = series.magnitudes[k];
        magnitude = strongest > weakest ? (magnitude - weakest) / (strongest - weakest) : std::min(magnitude, 1.0f);
        if (magnitude <= 0.001f)
            series.phases[k] = 0;
    }
    return series;
}
