#pragma once

#include "platform/signal/MRamp.h"

#include <span>

// Second-order sections over single-precision audio, computed in double precision:
//   H(z) = (b0 + b1 z^-1 + b2 z^-2) / (1 + a1 z^-1 + a2 z^-2)
// Coefficients designed in single precision widen to these without loss.
struct MBiquadCoefficients {
    double b0 = 1, b1 = 0, b2 = 0, a1 = 0, a2 = 0;

    bool operator==(const MBiquadCoefficients&) const = default;
};

// The state of a section for one channel, in transposed direct form II: y = b0 x + s1, s1 = b1 x - a1 y + s2, s2 = b2 x
// - a2 y. It has the same meaning in every operation below, so that a section can go from fixed to moving coefficients
// and back without a click.
struct MBiquadMemory {
    double s1 = 0, s2 = 0;
};

// One section in a chain: coefficients that all channels share and a memory for each channel.
struct MBiquadStage {
    const MBiquadCoefficients* coefficients;
    MBiquadMemory* memory;
    // For ProcessFadingBiquads: the section that this one takes the place of, if any.
    const MBiquadCoefficients* oldCoefficients = nullptr;
    MBiquadMemory* oldMemory = nullptr;

    // Advances the memory pointers to the next channel.
    void SkipChannel()
    {
        ++memory;
        if (oldMemory)
            ++oldMemory;
    }
};

// Runs channels through all stages, one stage after the other; far faster than a section at a time, since channels and
// stages are computed side by side. `out` may be `in`. The coefficients are read once a call, the memories stay with
// the caller: replace coefficients between calls as you like. Denormal numbers are flushed to zero inside.
void ProcessBiquads(
    std::span<const MBiquadStage> stages, const float* const* in, float* const* out, int channelCount, int count);

// Like ProcessBiquads, in place. Every stage that has an old section cross-fades from it; `share` is the weight of the
// new sections.
void ProcessFadingBiquads(
    std::span<const MBiquadStage> stages, MRamp share, float* const* sound, int channelCount, int count);

// Like ProcessBiquads, for one section whose coefficients change from sample to sample: `coefficients` holds one set
// for each sample.
void ProcessMovingBiquad(const MBiquadCoefficients* coefficients, MBiquadMemory* memory, const float* const* in,
    float* const* out, int channelCount, int count);

// One section for one channel, with coefficients and memory of its own.
class MBiquad {
public:
    // Keeps the memory, so that a filter can be redesigned while it sounds.
    void SetCoefficients(const MBiquadCoefficients& newCoefficients) { coefficients = newCoefficients; }
    void Reset() { memory = {}; }
    void Process(const float* in, float* out, int count);

private:
    MBiquadCoefficients coefficients;
    MBiquadMemory memory;
};
