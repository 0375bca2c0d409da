#pragma once

#include "dsp/MChannelLayout.h"
#include "dsp/MSampleBuffers.h"
#include "dsp/MUpsampler.h"

#include <vector>

// Lets the effect run at a multiple of the host's sample rate: it up-samples all inputs of a block and down-samples the
// effect's outputs.
class MUpsamplingProcessor {
public:
    // When memory runs out, everything stays as it was.
    void Prepare(const MChannelLayout& newLayout, int factor, bool highQuality, double sampleRate, int blockSize);
    // Clears the filters' state.
    void Clear();
    bool IsOn() const { return filter.GetFactor() > 1; }

    // Begin up-samples the inputs before the effect runs; End down-samples its outputs afterwards.
    void Begin(const float* const* inputs, int count);
    void End(float* const* outputs, int count);

    // The up-sampled buffers and their length, for the effect to use between Begin and End.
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
