#pragma once

#include <cmath>

// Rounds to the nearest whole number; halves go up, also below 0.
inline double RoundHalfUp(double value)
{
    return std::floor(value + 0.5);
}
