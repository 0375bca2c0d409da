/*
 * Hooks into the correction of MValueNumber to hold a number to a grid, and adds a variant with
 * percent texts.
 */
#pragma once

#include "values/MValueNumber.h"

// A number that only takes multiples of a quantum.
class MValueStepDouble : public MValueNumber<double> {
public:
    explicit MValueStepDouble(MValueStorage<double> storage = 0.0, double minimum = 0, double maximum = 100,
        const MValueTextHandler* textHandler = nullptr);

    void LoadDefinition(const MXMLElement& element) override;

    // 0 or less turns the rounding off.
    double quantum = 0.01;

protected:
    double Correct(double value) const override;
};

class MValueStepPercents : public MValueStepDouble {
public:
    // The inherited quantum of 0.01 makes these whole percents.
    explicit MValueStepPercents(MValueStorage<double> part = 0.0, double minimum = 0, double maximum = 1);
};
