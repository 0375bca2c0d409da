#pragma once

#include "plugin/MAudioPlugin.h"

#include <functional>
#include <vector>

// A parameter that is nothing but its value, and notes what it was set to.
class TestParameter : public MAutomationAdapter {
public:
    explicit TestParameter(double value = 0, bool interpolated = true)
        : value(value)
        , interpolated(interpolated)
    {
    }
    double GetValue(int) const override { return value; }
    bool IsInterpolated(int) const override { return interpolated; }

    MShared<double> value;

protected:
    void StoreValue(int, double newValue, bool) override { value = newValue; }

private:
    bool interpolated;
};

// A plugin whose effect is a function. Without one it copies its input.
class TestPlugin : public MAudioPlugin {
public:
    using Effect = std::function<void(const float* const* in, float* const* out, int count)>;

    explicit TestPlugin(int channels = 2, int inputBuses = 1)
    {
        channelsPerBus = channels;
        inputChannelNames.Resize(channels * inputBuses);
        outputChannelNames.Resize(channels);
    }
    int GetInnerLatency() const override { return innerLatency; }

    Effect effect;
    int innerLatency = 0;
    using MAudioPlugin::maximalSubBlock;
    using MAudioPlugin::rampSubBlock;

protected:
    void Process(const float* const* in, float* const* out, int count) override
    {
        if (effect) {
            effect(in, out, count);
            return;
        }
        for (int channel = 0; channel < GetChannelLayout().effectChannels; ++channel)
            std::copy_n(in[channel], count, out[channel]);
    }
};

using Sound = std::vector<std::vector<float>>; // by channel

// Makes noise that is the same in every run.
inline Sound MakeNoise(int channels, int count)
{
    unsigned seed = 1;
    Sound sound(channels, std::vector<float>(count));
    for (std::vector<float>& channel : sound)
        for (float& sample : channel) {
            seed = seed * 214013 + 2531011;
            sample = static_cast<float>(seed >> 16 & 0x7FFF) / 16384.0f - 1;
        }
    return sound;
}

// Runs sound through the main bus in blocks of the lengths that `nextLength` tells for each position.
inline Sound Render(MAudioPlugin& plugin, const Sound& input, const std::function<int(int)>& nextLength)
{
    Sound output(input.size(), std::vector<float>(input[0].size(), -7.0f));
    const int count = static_cast<int>(input[0].size());
    for (int position = 0; position < count;) {
        const int length = std::min(nextLength(position), count - position);
        const float* in[maximalChannels] = {};
        float* out[maximalChannels] = {};
        for (std::size_t channel = 0; channel < input.size(); ++channel) {
            in[channel] = input[channel].data() + position;
            out[channel] = output[channel].data() + position;
        }
        plugin.ProcessAudio(in, out, length, true);
        position += length;
    }
    return output;
}

inline Sound Render(MAudioPlugin& plugin, const Sound& input, int length = 512)
{
    return Render(plugin, input, [=](int) { return length; });
}
