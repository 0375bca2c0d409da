#include "dsp/analyzer/MBlockProcessorMaximum.h"

#include "dsp/analyzer/MSpectrum.h"

#include <algorithm>

MBlockProcessorMaximum::MBlockProcessorMaximum(int binCount, float decay)
    : maximum(binCount, logNothing)
    , decay(decay)
{
}

void MBlockProcessorMaximum::Reset()
{
    std::fill(maximum.begin(), maximum.end(), logNothing);
}

void MBlockProcessorMaximum::Add(std::span<const float> bins, int frameCount)
{
    const float drop = decay * static_cast<float>(frameCount);
    for (std::size_t i = 0; i < bins.size(); ++i)
        maximum[i] = std::max(maximum[i] - drop, bins[i]);
}

void MBlockProcessorMaximum::Get(std::span<float> bins) const
{
    std::copy(maximum.begin(), maximum.end(), bins.begin());
}
