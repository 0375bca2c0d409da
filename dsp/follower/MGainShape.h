#pragma once

#include "dsp/MEnvelopeComputer.h"

// Two drawn transfer curves from detected level to wanted level, evaluated as the gains between the two.
class MGainShape {
public:
    // The unit of both axes of the curves.
    enum class Domain {
        Linear, // the level
        SquareRoot, // the amplitude, where the level is a power
        Logarithmic, // the decimal logarithm of the level
    };

    // Allocates. If the second curve is missing or has no points, the first is used for both.
    void Prepare(Domain newDomain, const MEnvelope& firstCurve, const MEnvelope* secondCurve = nullptr);

    // The level has to be above 0.
    double ComputeGain(double level) { return ComputeGain(first, level); }
    double ComputeSecondGain(double level) { return ComputeGain(second, level); }

private:
    double ComputeGain(MEnvelopeComputer& curve, double level) const;

    Domain domain = Domain::Linear;
    MEnvelopeComputer first, second;
};
