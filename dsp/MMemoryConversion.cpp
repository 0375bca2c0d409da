#include "dsp/MMemoryConversion.h"

#include <cmath>

// With the two integrators p and m of the analog filter, and g = tan(angle / 2):
//   s1 - s2 = p (1 - a1 + a2) / 2      s1 + s2 = m (1 - a1 + a2) g / 2      g^2 = (1 + a1 + a2) / (1 - a1 + a2)
// The conversion keeps p and m.
MMemoryConversion::MMemoryConversion(const MBiquadCoefficients& from, const MBiquadCoefficients& to)
{
    const bool hasOnePole = from.a2 == 0 && to.a2 == 0;
    if (hasOnePole || (from.a1 == to.a1 && from.a2 == to.a2))
        return;
    const double difference = (1 - to.a1 + to.a2) / (1 - from.a1 + from.a2);
    const double sum = std::sqrt(difference * (1 + to.a1 + to.a2) / (1 + from.a1 + from.a2));

    // Near half the sample rate a few hertz change the coefficients greatly, and the state holds far more than is
    // heard. Then it is better to start from silence.
    constexpr double largestFactor = 4;
    if (!(difference < largestFactor && sum < largestFactor)) {
        own = 0;
        return;
    }
    own = (sum + difference) / 2;
    other = (sum - difference) / 2;
}
