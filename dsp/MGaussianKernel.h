#pragma once

#include "dsp/MFFTFilter.h"

#include <span>
#include <vector>

// Smooths a curve with weights in the shape of a bell that add up to 1.
class MGaussianKernel {
public:
    MGaussianKernel() { SetWidth(1); }

    // Reaches as many whole values as fit into the width to each side; at that distance the weight is a fiftieth of the
    // middle one. A change within the same whole number does nothing.
    void SetWidth(double width);
    int GetHalfWidth() const { return static_cast<int>(taps.size() / 2); }
    // An odd count, the middle one being the heaviest.
    std::span<const float> GetTaps() const { return taps; }

    // Smooths one period of a wave: its end flows into its start. The destination may be the source.
    void ApplyPeriodic(float* destination, const float* source, int count);
    // Smooths a curve whose first and last values go on for ever. Both work in place.
    void Apply(std::span<float> curve);
    // Lays the bell over every value, as high as that is, and keeps the outline: peaks keep their heights.
    void ApplyKeepingPeaks(std::span<float> curve);

private:
    void Extend(std::span<const float> curve);

    std::vector<float> taps;
    std::vector<float> work;
    MFFTFilter filter;
    bool isFilterCurrent = false;
};
