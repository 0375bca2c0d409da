#include "dsp/MMeterLevels.h"

#include "platform/signal/Vector.h"

#include <cmath>

void MMeterLevels::Measure(const float* const* channels, int channelCount, int count, double sampleRate)
{
    for (int channel = 0; channel < channelCount; ++channel)
        Raise(channel, VectorMaxAbs(channels[channel], count));
    Advance(channelCount, count, sampleRate);
}

void MMeterLevels::Raise(int channel, float level)
{
    if (level > peaks[channel].load(std::memory_order_relaxed) && std::isfinite(level))
        peaks[channel].store(level, std::memory_order_relaxed);
}

void MMeterLevels::Advance(int channelCount, int count, double sampleRate)
{
    measuredChannels = channelCount;
    if (sampleRate > 0)
        rate = sampleRate;
    samples.fetch_add(count, std::memory_order_relaxed);
}
