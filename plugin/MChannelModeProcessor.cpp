#include "plugin/MChannelModeProcessor.h"

#include "dsp/MidSide.h"
#include "platform/signal/Vector.h"

#include <algorithm>

void MChannelModeProcessor::Prepare(
    const MProcessingSettings& settings, MChannelLayout& newLayout, int latency, int blockSize)
{
    // Left and right, middle and side are only there when something comes in, and in stereo.
    const bool hasSides = newLayout.width >= 2 && newLayout.inputBuses > 0;
    const bool surround = settings.channelMode == MChannelMode::Surround;
    const MChannelMode mode = hasSides || surround ? settings.channelMode : MChannelMode::LeftRight;
    const MChannelModeInfo& info = GetChannelModeInfo(mode);
    midSide = info.midSide;
    inverted = mode == MChannelMode::LeftRightInverted;

    processed = passed = {};
    for (int position = 0; position < newLayout.width; ++position) {
        const bool chosen = (info.channels >> position & 1) != 0 && (!surround || settings.surroundChannels[position]);
        (chosen ? processed : passed).Add(position);
    }
    newLayout.effectChannels = processed.count;
    layout = newLayout;

    std::fill(std::begin(effectInputs), std::end(effectInputs), nullptr);
    std::fill(std::begin(effectOutputs), std::end(effectOutputs), nullptr);
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (const int position : passed)
            delays[bus * busStride + position].SetDelay(latency);
    Clear();
    if (midSide || inverted)
        coded.Ensure(2 * layout.inputBuses, blockSize);
}

void MChannelModeProcessor::Clear()
{
    for (MAudioFilters::Delay& delay : delays)
        delay.Clear();
}

const float* const* MChannelModeProcessor::Choose(const float* const* channels, int busCount, int count)
{
    if (midSide)
        coded.Ensure(2 * layout.inputBuses, count);
    for (int bus = 0; bus < busCount; ++bus) {
        const float** const all = busChannels + bus * busStride;
        std::copy_n(channels + bus * busStride, layout.width, all);
        if (midSide) {
            EncodeMidSide(coded[2 * bus], coded[2 * bus + 1], all[0], all[1], count);
            all[0] = coded[2 * bus];
            all[1] = coded[2 * bus + 1];
        }
        const float** effect = effectInputs + bus * busStride;
        for (const int position : processed)
            *effect++ = all[position];
    }
    return effectInputs;
}

void MChannelModeProcessor::Begin(const float* const* inputs, float* const* outputs, int count)
{
    Choose(inputs, layout.inputBuses, count);
    if (inverted) {
        coded.Ensure(layout.inputBuses, count);
        for (int bus = 0; bus < layout.inputBuses; ++bus) {
            VectorScaleCopy(coded[bus], inputs[bus * busStride + 1], count, -1);
            effectInputs[bus * busStride + 1] = coded[bus];
        }
    }
    for (int bus = 0; bus < std::min(layout.inputBuses, layout.outputBuses); ++bus)
        for (const int position : passed) {
            const int slot = bus * busStride + position;
            delays[slot].Process(busChannels[slot], outputs[slot], count);
        }

    for (int bus = 0; bus < layout.outputBuses; ++bus) {
        const int first = bus * busStride;
        float** effect = effectOutputs + first;
        for (const int position : processed)
            *effect++ = outputs[first + position];
        if (bus >= layout.inputBuses)
            for (const int position : passed)
                VectorFill(outputs[first + position], count, 0);
    }
}

void MChannelModeProcessor::End(float* const* outputs, int count)
{
    if (!midSide)
        return;
    for (int bus = 0; bus < layout.outputBuses; ++bus) {
        float* const* sides = outputs + bus * busStride;
        DecodeMidSide(sides[0], sides[1], sides[0], sides[1], count);
    }
}

void MChannelModeProcessor::Advance(int count)
{
    for (int channel = 0; channel < processed.count; ++channel) {
        for (int bus = 0; bus < layout.inputBuses; ++bus)
            effectInputs[bus * busStride + channel] += count;
        for (int bus = 0; bus < layout.outputBuses; ++bus)
            effectOutputs[bus * busStride + channel] += count;
    }
}
