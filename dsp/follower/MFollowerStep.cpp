#include "dsp/follower/MFollowerStep.h"

#include <algorithm>
#include <cmath>

MEnvelope MFollowerStep::CreateFlatShape()
{
    MEnvelope flat;
    flat.maxX = 4;
    flat.AddEndPoints(1, 1);
    return flat;
}

void MFollowerStep::SetSettings(const Settings& settings)
{
    if (settings.shape)
        shape.Prepare(*settings.shape);
    hasShape = settings.shape.has_value();
    isLogarithmic = settings.isLogarithmic;
}

double MFollowerStep::Move(double level, double target, double factor)
{
    double share = 1 - factor;
    if (hasShape) {
        // Even where the shape is 0, the level is never quite stuck.
        const double speed = shape.ComputeAt(std::abs(target - level));
        share = std::min(1.0, (speed * speed + 1e-10) * share);
    }
    return isLogarithmic ? level * std::pow(target / level, share) : level + (target - level) * share;
}
