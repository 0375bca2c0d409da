#pragma once

#include "engine/BandRecord.h"

// What the gains of a band and its harmonics add up to. Shelves share a whole side of the spectrum, where 17 of them
// would make a blast.
class GainSum {
public:
    // Narrow resonances take a closer look, which costs four times as much.
    GainSum(double sampleRate, bool hasNarrowResonances);

    // Returns the factor, at most 1, that fits the harmonics into the gain that a band can have. The first record is
    // the band itself, and keeps its own. With one factor for all, the response moves evenly with every setting. `gain`
    // is BandRecord's gain or depth. The filters are left at other gains.
    double GetHarmonicsFactor(std::span<BandRecord> records, double BandRecord::*gain) const;

private:
    using Spectrum = std::array<float, 512>;

    // The sum of the records in dB, with this factor on their gains.
    Spectrum Measure(std::span<BandRecord> records, double BandRecord::*gain, double factor) const;

    int count; // of the frequencies
    Spectrum versines; // 1 - cos of each frequency's angle
};
