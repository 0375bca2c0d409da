#include "plugin/MBypass.h"

#include "platform/signal/Vector.h"

#include <algorithm>

void MBypass::Prepare(const MChannelLayout& newLayout, int latency)
{
    layout = newLayout;
    for (int bus = 0; bus < std::min(layout.inputBuses, layout.outputBuses); ++bus)
        for (int channel = 0; channel < layout.width; ++channel)
            delays[bus * busStride + channel].SetDelay(latency);
}

void MBypass::Process(const float* const* inputs, float* const* outputs, int count)
{
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int channel = 0; channel < layout.width; ++channel) {
            const int slot = bus * busStride + channel;
            if (bus < layout.inputBuses)
                delays[slot].Process(inputs[slot], outputs[slot], count);
            else
                VectorFill(outputs[slot], count, 0);
        }
}

void MBypass::Skip(const float* const* inputs, int count)
{
    for (int bus = 0; bus < std::min(layout.inputBuses, layout.outputBuses); ++bus)
        for (int channel = 0; channel < layout.width; ++channel)
            delays[bus * busStride + channel].Skip(inputs[bus * busStride + channel], count);
}
