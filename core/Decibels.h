#pragma once

#include <cmath>

// The factor by which so many decibels change an amplitude.
inline double ToAmplitude(double decibels)
{
    return std::pow(10, decibels / 20);
}

inline double ToDecibels(double amplitude)
{
    return 20 * std::log10(amplitude);
}
