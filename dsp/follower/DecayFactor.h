#pragma once

#include <cmath>

// The factor per sample of an exponential decay with this time constant in samples; 0 for a time constant of 0.
inline double DecayFactor(double samples)
{
    return samples > 0 ? std::exp(-1 / samples) : 0;
}
