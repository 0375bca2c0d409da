#pragma once

#include <algorithm>
#include <cmath>

// Documents hold the Q of a band, with so many decimals.
inline constexpr int storedQDecimals = 6;

// Bands keep their width as a position from 0 (narrow, Q 20) to 1 (wide, Q 0.05), so that a slider feels even.
inline double GetQFromWidth(double width)
{
    return 20 - 19.95 * std::sqrt(std::sqrt(width));
}

inline double GetWidthFromQ(double q)
{
    return std::pow((20 - std::clamp(q, 0.05, 20.0)) / 19.95, 4);
}
