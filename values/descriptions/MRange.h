#pragma once

#include "values/descriptions/MScale.h"

#include <algorithm>

// The range of a setting, and its mapping to the positions from 0 to 1 that hosts and controls use.
struct MRange {
    double minimum = 0;
    double maximum = 1;
    MScale scale = MScale::Linear;

    double Clamp(double value) const { return std::min(std::max(value, minimum), maximum); }
    double ValueAt(double position) const
    {
        return minimum + (maximum - minimum) * Bend(ClampPosition(position), scale);
    }
    double PositionOf(double value) const
    {
        return maximum == minimum ? 0 : Unbend(ClampPosition((value - minimum) / (maximum - minimum)), scale);
    }

    // Clamps a position to 0 to 1, since hosts send anything. NaN becomes 0.
    static double ClampPosition(double position) { return position > 0 ? std::min(position, 1.0) : 0; }
};
