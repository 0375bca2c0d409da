#pragma once

#include "dsp/MEnvelope.h"

#include <gmock/gmock.h>

// Makes a level curve at half height with points at these places. The first and the last can't be moved sideways.
inline MEnvelope MakeCurve(std::initializer_list<double> places)
{
    MEnvelope curve;
    for (const double x : places)
        curve.points.push_back({ .x = x, .y = 0.5 });
    curve.points.front().Set(MEnvelope::Point::XFixed, true);
    curve.points.back().Set(MEnvelope::Point::XFixed, true);
    return curve;
}

inline std::vector<double> Collect(const MEnvelope& curve, double MEnvelope::Point::*field = &MEnvelope::Point::x)
{
    std::vector<double> values;
    for (const MEnvelope::Point& point : curve.points)
        values.push_back(point.*field);
    return values;
}

inline auto AreNear(std::vector<double> expected, double tolerance = 1e-7)
{
    return testing::Pointwise(testing::DoubleNear(tolerance), std::move(expected));
}
