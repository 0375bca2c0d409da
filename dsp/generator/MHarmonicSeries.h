#pragma once

#include "dsp/generator/ShapeTables.h"

// A period as a sum of sines, from the fundamental up.
struct MHarmonicSeries {
    static constexpr int maximalCount = 256;

    // Analyzes a period. Magnitudes are scaled so that the strongest harmonic has 1 and the weakest 0.
    static MHarmonicSeries FromPeriod(const MWave& period);

    std::array<float, maximalCount> magnitudes = { 1 }; // square roots of the amplitudes, 0 to 1
    std::array<float, maximalCount> phases = {}; // in turns, 0 to 1

    bool operator==(const MHarmonicSeries&) const = default;
};
