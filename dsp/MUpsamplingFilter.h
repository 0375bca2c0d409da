#pragma once

#include "dsp/MFFTFilter.h"
#include "dsp/MIIRCascadeDouble.h"

// The low-pass that keeps mirrored frequencies out of up-sampled sound: one design for all channels and both
// directions. The high quality is linear in phase and late; the other one is neither.
class MUpsamplingFilter {
public:
    void Design(int newFactor, bool highQuality, double sampleRate);

    int GetFactor() const { return factor; }
    bool IsHighQuality() const { return blockSize > 0; }
    int GetBlockSize() const { return blockSize; }
    // Of the way up and back, in samples of the host.
    static int GetLatency(int factor, bool highQuality, double sampleRate);

    // Two blocks in length; the second one has to be empty.
    void ProcessBlock(float* block) { linear.Process(block); }
    void ProcessCascade(MIIRCascadeDouble::Memory& memory, float* samples, int count) const;

private:
    int factor = 1;
    int blockSize = 0; // 0: the cascade is in use
    MFFTFilter linear;
    MIIRCascadeDouble cascade;
};
