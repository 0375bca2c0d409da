#include "dsp/MMemoryConversion.h"

#include <cmath>

namespace {

// A constant sound charges only one of the capacitors, and a sound that alternates with each sample only the other. So
// every state is a mix of the two that such sounds leave behind.
struct BasicStates {
    BasicStates(const MBiquadCoefficients& c, MMemoryConversion::Kept kept)
    {
        const double sum = 1 + c.a1 + c.a2, difference = 1 - c.a1 + c.a2, angle = std::sqrt(sum / difference);
        if (kept == MMemoryConversion::Kept::Ringing) {
            // A charge counts by what it adds to the output.
            constant = { angle * difference, angle * difference };
            alternating = { difference, -difference };
            return;
        }
        const double lowGain = (c.b0 + c.b1 + c.b2) / sum, highGain = (c.b0 - c.b1 + c.b2) / difference;
        constant = { lowGain - c.b0, c.b2 - c.a2 * lowGain };
        // The second capacitor's charge from the alternating sound grows with the filter's frequency.
        alternating = { (highGain - c.b0) / angle, (c.a2 * highGain - c.b2) / angle };
    }

    MBiquadMemory constant, alternating;
};

} // namespace

MMemoryConversion::MMemoryConversion(const MBiquadCoefficients& from, const MBiquadCoefficients& to, Kept kept)
{
    const bool hasOnePole = from.a2 == 0 && to.a2 == 0;
    if (hasOnePole || from == to)
        return;
    const BasicStates old(from, kept), present(to, kept);
    const double determinant = old.constant.s1 * old.alternating.s2 - old.constant.s2 * old.alternating.s1;
    // The state of an almost flat section is nothing but rounding errors.
    const double scale = std::abs(determinant) < 1e-14 ? 0 : 1 / determinant;
    const auto convert = [&](double presentConstant, double presentAlternating, double& fromS1, double& fromS2) {
        fromS1 = scale * (presentConstant * old.alternating.s2 - presentAlternating * old.constant.s2);
        fromS2 = scale * (presentAlternating * old.constant.s1 - presentConstant * old.alternating.s1);
    };
    convert(present.constant.s1, present.alternating.s1, s1FromS1, s1FromS2);
    convert(present.constant.s2, present.alternating.s2, s2FromS1, s2FromS2);
}
