#pragma once

#include "values/AudibleRange.h"
#include "values/MValueNumber.h"

// A frequency in hertz whose positions and steps are spread evenly over the octaves. The range lies above 0.
class MValueFrequency : public MValueNumber<double> {
public:
    explicit MValueFrequency(MValueStorage<double> hertz = 1000.0, double minimum = lowestAudibleFrequency,
        double maximum = highestAudibleFrequency);

    double GetNormalized() const override;
    bool Step(int count) override;

protected:
    double ValueAt(double position) const override;
};
