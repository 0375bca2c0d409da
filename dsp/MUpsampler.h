#pragma once

#include "dsp/MUpsamplingFilter.h"

#include <vector>

// Takes one channel to a multiple of the host's sample rate, or back from there. The filter is shared by all channels
// of a plugin.
class MUpsampler {
public:
    // After each new design. Silence is on its way.
    void Reset(const MUpsamplingFilter& filter);

    // `out` gets as many times more samples as the filter's factor says.
    void Upsample(MUpsamplingFilter& filter, const float* in, float* out, int count);
    // `in` has as many times more, and is used up.
    void Downsample(MUpsamplingFilter& filter, float* in, float* out, int count);

private:
    void Process(MUpsamplingFilter& filter, float* samples, int count);
    void FilterBlock(MUpsamplingFilter& filter);

    // Samples come into the block's first half at the place from which those of the last block leave `ready`.
    std::vector<float> block, ready, tail;
    int place = 0;
    MIIRCascadeDouble::Memory memory;
};
