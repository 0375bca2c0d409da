#include "plugin/MBypass.h"

#include "platform/signal/Vector.h"

#include <algorithm>

void MBypass::Prepare(const MChannelLayout& newLayout, int latency, double sampleRate)
{
    layout = newLayout;
    for (int bus = 0; bus < std::min(layout.inputBuses, layout.outputBuses); ++bus)
        for (int channel = 0; channel < layout.width; ++channel)
            delays[bus * busStride + channel].SetDelay(latency);
    fadeLength = std::max(static_cast<int>(sampleRate / 100), 1);
    isNew = true;
}

void MBypass::Switch(bool on)
{
    if (isNew) {
        isNew = false;
        processedPart = on ? 0 : fadeLength;
        missing = 0;
    } else if (IsAlone() && !on) {
        missing = delays[0].GetDelay();
    }
    isOn = on;
}

void MBypass::Process(const float* const* inputs, float* const* outputs, int count)
{
    const bool isUnheard = !isOn && processedPart == fadeLength;
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int channel = 0; channel < layout.width; ++channel) {
            const int slot = bus * busStride + channel;
            if (bus >= layout.inputBuses) {
                if (IsAlone())
                    VectorFill(outputs[slot], count, 0);
            } else if (isUnheard) {
                // It keeps up, so that switching the plugin off leaves no gap and repeats nothing.
                delays[slot].Skip(inputs[slot], count);
            } else if (IsAlone()) {
                delays[slot].Process(inputs[slot], outputs[slot], count);
            } else {
                Mix(delays[slot], inputs[slot], outputs[slot], count);
            }
        }

    const int late = std::min(missing, count);
    missing -= late;
    processedPart = isOn ? std::max(processedPart - count, 0) : std::min(processedPart + count - late, fadeLength);
}

void MBypass::Mix(MAudioFilters::Delay& delay, const float* in, float* out, int count) const
{
    float dry[256];
    for (int start = 0; start < count; start += std::ssize(dry)) {
        const int length = std::min<int>(count - start, std::size(dry));
        delay.Process(in + start, dry, length);
        for (int i = 0; i < length; ++i) {
            const int position = start + i;
            const int part = isOn ? processedPart - position : processedPart + std::max(position - missing, 0);
            if (part <= 0)
                out[position] = dry[i];
            else if (part < fadeLength)
                out[position] = dry[i] + (out[position] - dry[i]) * static_cast<float>(part) / fadeLength;
        }
    }
}
