#pragma once

#include "engine/BandListening.h"
#include "engine/BandPoint.h"

#include <cmath>
#include <span>

// Everything that the filters of the equalizer follow from.
struct EqualizerSettings {
    static constexpr int bandCount = 5;

    std::span<const BandPoint, bandCount> bands;
    double wetAmount = 1; // 0 to 1, scales every gain and depth
    // The global high-pass and low-pass: frequencies as decimal logarithms of hertz, slopes as in MIIRCascadeDouble.
    double highPass = BandPoint::lowestFrequency;
    double lowPass = BandPoint::highestFrequency;
    int highPassOrder = 1;
    int lowPassOrder = 1;
    BandListening listening{};

    // The high-pass and the low-pass are off at the ends of their ranges.
    bool HasHighPass() const { return std::pow(10, highPass) >= 21; }
    bool HasLowPass() const { return std::pow(10, lowPass) <= 19999; }
};
