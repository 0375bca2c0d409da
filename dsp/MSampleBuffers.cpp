#include "dsp/MSampleBuffers.h"

#include <algorithm>
#include <bit>

void MSampleBuffers::Ensure(int newChannels, int newLength)
{
    if (newChannels <= channels && newLength <= length)
        return;
    channels = std::max(channels, newChannels);
    length = std::max(length, static_cast<int>(std::bit_ceil(static_cast<unsigned>(newLength))));
    samples.assign(static_cast<std::size_t>(channels) * length, 0.0f);
}
