#include "dsp/follower/MGainShape.h"

#include <cmath>

void MGainShape::Prepare(Domain newDomain, const MEnvelope& firstCurve, const MEnvelope* secondCurve)
{
    first.Prepare(firstCurve);
    second.Prepare(secondCurve != nullptr && !secondCurve->points.empty() ? *secondCurve : firstCurve);
    domain = newDomain;
}

double MGainShape::ComputeGain(MEnvelopeComputer& curve, double level) const
{
    switch (domain) {
    case Domain::SquareRoot:
        return std::pow(curve.ComputeAt(std::sqrt(level)), 2) / level;
    case Domain::Logarithmic:
        return level <= 1e-10 ? 1 : std::pow(10, curve.ComputeAt(std::log10(level))) / level;
    case Domain::Linear:
        break;
    }
    return curve.ComputeAt(level) / level;
}
