#pragma once

#include "dsp/MChannelLayout.h"
#include "dsp/MSampleBuffers.h"
#include "dsp/MUpsampler.h"

#include <vector>

// Lets the effect run at a multiple of the host's sample rate: all channels of a block go up, and what the effect makes
// of them comes down.
class MUpsamplingProcessor {
public:
    // When memory runs out, everything stays as it was.
    void Prepare(const MChannelLayout& newLayout, int factor, bool highQuality, double sampleRate, int blockSize);
    // Nothing of what came before is heard any more.
    void Clear();
    bool IsOn() const { return filter.GetFactor() > 1; }

    // Around the processing of a block.
    void Begin(const float* const* inputs, int count);
    void End(float* const* outputs, int count);

    // The block in between, and its length.
    const float* const* GetInputs() const { return upInputs; }
    float* const* GetOutputs() const { return upOutputs; }
    int GetCount(int count) const { return count * filter.GetFactor(); }

private:
    MChannelLayout layout;
    MUpsamplingFilter filter;
    std::vector<MUpsampler> upsamplers; // of the inputs, then of the outputs; each serves one direction
    MSampleBuffers buffers; // in the same order
    const float* upInputs[maximalChannels] = {};
    float* upOutputs[maximalChannels] = {};
};
