#pragma once

#include "dsp/MFFTFilter.h"

#include <span>
#include <vector>

// Smooths a curve with a Gaussian kernel whose weights add up to 1.
class MGaussianKernel {
public:
    MGaussianKernel() { SetWidth(1); }

    // The kernel reaches floor(width) values to each side; at the distance `width` the weight is a fiftieth of the
    // centre's. A new width with the same whole part is ignored.
    void SetWidth(double width);
    int GetHalfWidth() const { return static_cast<int>(taps.size() / 2); }
    // The weights: an odd number of them, the largest in the middle.
    std::span<const float> GetTaps() const { return taps; }

    // Smooths one period of a wave: its end flows into its start. The destination may be the source.
    void ApplyPeriodic(float* destination, const float* source, int count);
    // Smooths a curve in place, extending it at both ends with its first and last value.
    void Apply(std::span<float> curve);
    // Smooths in place without lowering peaks: the result is the upper envelope of bells, one scaled to each value.
    void ApplyKeepingPeaks(std::span<float> curve);

private:
    void Extend(std::span<const float> curve);

    std::vector<float> taps;
    std::vector<float> work;
    MFFTFilter filter;
    bool isFilterCurrent = false;
};
