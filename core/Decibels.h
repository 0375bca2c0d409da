#pragma once

#include <cmath>

// Converts a gain in decibels to a linear amplitude factor.
inline double ToAmplitude(double decibels)
{
    return std::pow(10, decibels / 20);
}

inline double ToDecibels(double amplitude)
{
    return 20 * std::log10(amplitude);
}
