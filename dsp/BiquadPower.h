#pragma once

#include "platform/signal/MBiquad.h"

// The squared magnitude of a section's frequency response, at frequencies that are given as 1 - cos of their angle:
// |b0 + b1 z^-1 + b2 z^-2|^2 = (b0 + b1 + b2 - (b0 + b2)(1 - cos))^2 + (b0 - b2)^2 sin^2. Multiplied out in powers of
// the cosine, its terms would cancel to noise at low frequencies and high sample rates.
template <typename Number>
class BiquadPower {
public:
    explicit BiquadPower(const MBiquadCoefficients& section)
        : zerosSum(section.b0 + section.b1 + section.b2)
        , zerosEven(section.b0 + section.b2)
        , zerosOdd((section.b0 - section.b2) * (section.b0 - section.b2))
        , polesSum(1 + section.a1 + section.a2)
        , polesEven(1 + section.a2)
        , polesOdd((1 - section.a2) * (1 - section.a2))
    {
    }

    Number GetAt(Number versine) const
    {
        const Number squaredSine = versine * (2 - versine);
        const Number zeros = zerosSum - zerosEven * versine, poles = polesSum - polesEven * versine;
        return (zeros * zeros + zerosOdd * squaredSine) / (poles * poles + polesOdd * squaredSine);
    }

    // Where a notch has its tip.
    Number GetTip() const { return (zerosSum * zerosEven - zerosOdd) / (zerosEven * zerosEven - zerosOdd); }

private:
    Number zerosSum, zerosEven, zerosOdd;
    Number polesSum, polesEven, polesOdd;
};
