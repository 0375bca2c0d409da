#include "dsp/analyzer/MBlockProcessorAverageInfinite.h"

#include "dsp/analyzer/MSpectrum.h"

#include <algorithm>

void MBlockProcessorAverageInfinite::Reset()
{
    std::fill(sum.begin(), sum.end(), 0.0);
    framesInSum = 0;
}

void MBlockProcessorAverageInfinite::Add(std::span<const float> bins, int frameCount)
{
    if (IsSilent(bins))
        return;
    const double weight = frameCount;
    for (std::size_t i = 0; i < bins.size(); ++i)
        sum[i] += weight * bins[i];
    framesInSum += weight;
}

void MBlockProcessorAverageInfinite::Get(std::span<float> bins) const
{
    if (framesInSum == 0) {
        std::fill(bins.begin(), bins.end(), logFloor);
        return;
    }
    const double share = 1 / framesInSum;
    for (std::size_t i = 0; i < bins.size(); ++i)
        bins[i] = static_cast<float>(sum[i] * share);
}
