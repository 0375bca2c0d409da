#pragma once

#include "dsp/MFFTFilter.h"
#include "dsp/MIIRCascadeDouble.h"

// The anti-imaging and anti-aliasing low-pass for up-sampling: one design for all channels and both directions. High
// quality is a linear-phase FIR filter with latency; the other is an IIR cascade without.
class MUpsamplingFilter {
public:
    void Design(int newFactor, bool highQuality, double sampleRate);

    int GetFactor() const { return factor; }
    bool IsHighQuality() const { return blockSize > 0; }
    int GetBlockSize() const { return blockSize; }
    // The latency of up- and down-sampling together, in samples at the host's rate.
    static int GetLatency(int factor, bool highQuality, double sampleRate);

    // Filters in place. `block` holds twice GetBlockSize() samples, the second half being zeros.
    void ProcessBlock(float* block) { linear.Process(block); }
    void ProcessCascade(MIIRCascadeDouble::Memory& memory, float* samples, int count) const;

private:
    int factor = 1;
    int blockSize = 0; // 0: the cascade is in use
    MFFTFilter linear;
    MIIRCascadeDouble cascade;
};
