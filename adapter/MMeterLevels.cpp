/*
 * Raises each channel's stored peak to the largest magnitude in the block, so it only grows until
 * Take resets it to 0.
 */
#include "adapter/MMeterLevels.h"

#include "platform/signal/Vector.h"

void MMeterLevels::Measure(const float* const* channels, int channelCount, int count)
{
    for (int channel = 0; channel < channelCount; ++channel) {
        const float peak = VectorMaxAbs(channels[channel], count);
        if (peak > peaks[channel].load(std::memory_order_relaxed))
            peaks[channel].store(peak, std::memory_order_relaxed);
    }
}
