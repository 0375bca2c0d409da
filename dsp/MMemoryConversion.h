#pragma once

#include "platform/signal/MBiquad.h"

// Converts a biquad's state for other coefficients, as in an analog filter whose knobs are turned.
class MMemoryConversion {
public:
    enum class Kept {
        // The two capacitors keep their charge. A slow sound that runs through meanwhile, such as a bass note through a
        // band in the highs, excites nothing. `from` has to be what the state was left by.
        Charge,
        // The output keeps what is heard of the charge. A narrow filter in the bass rings for longer than any fade
        // lasts, and its ringing is what holds a hum down.
        Ringing,
    };
    MMemoryConversion(const MBiquadCoefficients& from, const MBiquadCoefficients& to, Kept kept);

    MBiquadMemory Apply(const MBiquadMemory& memory) const
    {
        return { s1FromS1 * memory.s1 + s1FromS2 * memory.s2, s2FromS1 * memory.s1 + s2FromS2 * memory.s2 };
    }

private:
    double s1FromS1 = 1, s1FromS2 = 0, s2FromS1 = 0, s2FromS2 = 1;
};
