#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MSampleBuffers.h"
#include "plugin/MProcessingSettings.h"

#include <array>
#include <vector>

// Routes to the effect the channels that the channel mode selects: left, right, mid, side or some surround channels.
// The others pass through, delayed by the effect's latency.
class MChannelModeProcessor {
public:
    // Also sets newLayout.effectChannels, the number of channels of each bus that the effect gets.
    void Prepare(const MProcessingSettings& settings, MChannelLayout& newLayout, int latency, int blockSize);
    // Clears the delay lines.
    void Clear();

    // The effect's channels of the first buses, as GetInputs has them. They hold until the next call.
    const float* const* Choose(const float* const* channels, int busCount, int count);

    // Begin encodes and routes a block before the effect runs; End decodes its outputs. The inputs stay unchanged.
    void Begin(const float* const* inputs, float* const* outputs, int count);
    void End(float* const* outputs, int count);

    // The effect's channels of each bus, from 0 on and without gaps.
    const float* const* GetInputs() const { return effectInputs; }
    float* const* GetOutputs() const { return effectOutputs; }
    // Advances the effect's channel pointers to the next sub-block.
    void Advance(int count);

private:
    // A list of channel positions within a bus.
    struct Positions {
        void Add(int position) { items[count++] = position; }
        const int* begin() const { return items; }
        const int* end() const { return items + count; }

        int items[busStride] = {};
        int count = 0;
    };

    MChannelLayout layout;
    Positions processed;
    Positions passed;
    bool midSide = false;
    bool inverted = false; // the right channel's polarity is inverted
    MSampleBuffers coded; // the encoded or inverted channels, two for each input bus
    std::array<MAudioFilters::Delay, maximalChannels> delays;
    const float* busChannels[maximalChannels] = {}; // all of them, encoded
    const float* effectInputs[maximalChannels] = {};
    float* effectOutputs[maximalChannels] = {};
};
