#pragma once

#include "dsp/MIIRCascadeDouble.h"

#include <span>

// Lowers a sample rate by a whole factor, behind a Butterworth low-pass of eighth order.
class MDecimator {
public:
    MDecimator() = default; // passes samples through unchanged
    MDecimator(int factor, double cutOff, double sampleRate);

    // Decimates into `room` and returns the result. `room` is at least as long as `samples`, and may be the same
    // memory.
    std::span<const float> Process(std::span<const float> samples, float* room);

private:
    MIIRCascadeDouble lowPass;
    MIIRCascadeDouble::Memory memory{};
    int factor = 1;
    int toSkip = 0; // samples to skip at the start of the next block
};
