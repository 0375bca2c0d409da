#pragma once

#include "dsp/MIIRCascadeDouble.h"

#include <span>

// Lowers a sample rate by a whole factor, behind a Butterworth low-pass of eighth order.
class MDecimator {
public:
    MDecimator() = default; // lets everything pass
    MDecimator(int factor, double cutOff, double sampleRate);

    // Gives the part of the room that holds the result. The room is at least as long as the samples, and may be them.
    std::span<const float> Process(std::span<const float> samples, float* room);

private:
    MIIRCascadeDouble lowPass;
    MIIRCascadeDouble::Memory memory{};
    int factor = 1;
    int toSkip = 0; // at the start of the next block
};
