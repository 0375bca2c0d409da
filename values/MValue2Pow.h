#pragma once

#include "values/MValueNumber.h"

// A power of two, held as its exponent: 10 is shown as 1024.
class MValue2Pow : public MValueNumber<int> {
public:
    using MValueNumber::MValueNumber;

    bool SetText(const MString& text) override;

protected:
    MString TextOf(long long exponent) const override;
};
