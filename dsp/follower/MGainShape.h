#pragma once

#include "dsp/MEnvelopeComputer.h"

// Two drawn curves from the level that a follower has found to the level that is wanted, as the gains that lead there.
class MGainShape {
public:
    // What both axes of the curves mean.
    enum class Domain {
        Linear, // the level
        SquareRoot, // the amplitude, where the level is a power
        Logarithmic, // the decimal logarithm of the level
    };

    // Takes memory. A second curve that is missing or has no points is the first.
    void Prepare(Domain newDomain, const MEnvelope& firstCurve, const MEnvelope* secondCurve = nullptr);

    // For levels above 0.
    double ComputeGain(double level) { return ComputeGain(first, level); }
    double ComputeSecondGain(double level) { return ComputeGain(second, level); }

private:
    double ComputeGain(MEnvelopeComputer& curve, double level) const;

    Domain domain = Domain::Linear;
    MEnvelopeComputer first, second;
};
