#pragma once

#include "dsp/Delay.h"
#include "dsp/MChannelLayout.h"
#include "dsp/MSampleBuffers.h"
#include "plugin/MProcessingSettings.h"

#include <array>
#include <vector>

// Chooses what the effect gets: one side, the middle, some surround channels. The rest passes through, as late as the
// effect is.
class MChannelModeProcessor {
public:
    // Says in the layout how many channels of each bus are the effect's.
    void Prepare(const MProcessingSettings& settings, MChannelLayout& newLayout, int latency, int blockSize);
    // Nothing of what came before is heard any more.
    void Clear();

    // Around the processing of a block. The inputs are left as they are.
    void Begin(const float* const* inputs, float* const* outputs, int count);
    void End(float* const* outputs, int count);

    // The effect's channels of each bus, from 0 on and without gaps.
    const float* const* GetInputs() const { return effectInputs; }
    float* const* GetOutputs() const { return effectOutputs; }
    // Moves on within the block.
    void Advance(int count);

private:
    // Positions in a bus.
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
    bool inverted = false; // the right channel
    MSampleBuffers coded; // two for each input bus
    std::array<MAudioFilters::Delay, maximalChannels> delays;
    const float* effectInputs[maximalChannels] = {};
    float* effectOutputs[maximalChannels] = {};
};
