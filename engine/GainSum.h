#pragma once

#include "engine/FilterDesign.h"

// What the gains of a band and its harmonics add up to. Shelves share a whole side of the spectrum, where 17 of them
// would make a blast. So each harmonic takes only what those before it have left of the gain that a band can have.
class GainSum {
public:
    explicit GainSum(double sampleRate);

    // Adds a filter with its gain in dB, or with the part that is left, and returns that. The first one is the band
    // itself, and gets all.
    double Add(ValtrixProcessorFilters::FilterKind kind, double gain, const ValtrixProcessorFilters::BandShape& shape);

private:
    using Spectrum = std::array<float, 192>;

    // Puts the sum with the filter at this gain into nextPowers, and returns its height.
    double MeasureWith(double gain);

    ValtrixProcessorFilters::FilterDesign filter;
    Spectrum versines; // 1 - cos of each frequency's angle
    Spectrum powers, nextPowers; // squared magnitudes
    double height = 0; // the gain of the sum in dB where it is furthest from 0, without its sign
    bool isEmpty = true;
};
