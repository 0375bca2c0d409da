#include "dsp/MSampleBuffers.h"

#include <algorithm>
#include <bit>

void MSampleBuffers::Ensure(int newChannels, int newLength)
{
    if (newChannels <= channels && newLength <= length)
        return;
    newChannels = std::max(channels, newChannels);
    newLength = std::max(length, static_cast<int>(std::bit_ceil(static_cast<unsigned>(newLength))));
    samples = std::vector<float>(static_cast<std::size_t>(newChannels) * newLength);
    channels = newChannels;
    length = newLength;
}
