#include "plugin/MBypass.h"

#include "platform/signal/Vector.h"

#include <algorithm>

void MBypass::Prepare(const MChannelLayout& newLayout, int latency)
{
    layout = newLayout;
    missing = 0;
    for (int bus = 0; bus < std::min(layout.inputBuses, layout.outputBuses); ++bus)
        for (int channel = 0; channel < layout.width; ++channel)
            delays[bus * busStride + channel].SetDelay(latency);
}

void MBypass::Switch(bool on)
{
    if (isOn && !on)
        missing = delays[0].GetDelay();
    isOn = on;
}

void MBypass::Process(const float* const* inputs, float* const* outputs, int count)
{
    const int heard = isOn ? count : std::min(missing, count);
    missing = isOn ? 0 : missing - heard;
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int channel = 0; channel < layout.width; ++channel) {
            const int slot = bus * busStride + channel;
            if (bus < layout.inputBuses) {
                delays[slot].Process(inputs[slot], outputs[slot], heard);
                // It keeps up, so that switching the plugin off repeats nothing.
                delays[slot].Skip(inputs[slot] + heard, count - heard);
            } else if (isOn) {
                VectorFill(outputs[slot], count, 0);
            }
        }
}
