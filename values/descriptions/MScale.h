#pragma once

#include <cmath>

// How positions from 0 to 1 are spread over a range: the powers give its low end more room.
enum class MScale { Linear = 1, Square = 2, FourthPower = 4 };

// Bend maps a position to the fraction of the range that it stands for; Unbend is its inverse.
inline double Bend(double position, MScale scale)
{
    if (scale == MScale::Linear)
        return position;
    const double square = position * position;
    return scale == MScale::Square ? square : square * square;
}

inline double Unbend(double part, MScale scale)
{
    if (scale == MScale::Linear)
        return part;
    const double root = std::sqrt(part);
    return scale == MScale::Square ? root : std::sqrt(root);
}
