#pragma once

#include "platform/signal/MBiquad.h"

// Converts a biquad's state for new, similar coefficients, so that the sound rings on at its level and phase, as in an
// analog filter whose knobs are turned. Left unconverted, the state of a high-frequency section rings many times louder
// in a lower one.
class MMemoryConversion {
public:
    MMemoryConversion(const MBiquadCoefficients& from, const MBiquadCoefficients& to);

    MBiquadMemory Apply(const MBiquadMemory& memory) const
    {
        return { own * memory.s1 + other * memory.s2, other * memory.s1 + own * memory.s2 };
    }

private:
    double own = 1, other = 0;
};
