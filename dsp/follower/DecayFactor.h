#pragma once

#include <cmath>

// What is left after one sample of something that falls to 1/e in so many. Nothing, when there is no time.
inline double DecayFactor(double samples)
{
    return samples > 0 ? std::exp(-1 / samples) : 0;
}
