#pragma once

#include "dsp/MUpsamplingFilter.h"

#include <vector>

// Takes one channel to a multiple of the host's sample rate, or back from there. The filter is shared by all channels
// of a plugin.
class MUpsampler {
public:
    // Clears the state. Call it after each new design of the filter.
    void Reset(const MUpsamplingFilter& filter);

    // Reads `count` samples and writes count * factor.
    void Upsample(MUpsamplingFilter& filter, const float* in, float* out, int count);
    // Reads count * factor samples, overwriting them, and writes `count`.
    void Downsample(MUpsamplingFilter& filter, float* in, float* out, int count);

private:
    void Process(MUpsamplingFilter& filter, float* samples, int count);
    void FilterBlock(MUpsamplingFilter& filter);

    // Overlap-add buffers. At `place`, new samples enter the first half of `block` and filtered ones leave `ready`;
    // `tail` carries the overlap into the next block.
    std::vector<float> block, ready, tail;
    int place = 0;
    MIIRCascadeDouble::Memory memory;
};

// Zero-stuffing: puts factor - 1 zeros after each sample and scales it by `factor`. It doesn't work in place.
void ExpandSamples(float* destination, const float* source, int count, int factor);
