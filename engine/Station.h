#pragma once

#include "engine/EqualizerSettings.h"

#include <bitset>

// A station is one place in the equalizer's chain of filters. They are numbered in processing order: high-pass,
// low-pass, and the bands.
struct Station {
    static constexpr int highPass = 0, lowPass = 1, firstBand = 2;
    static constexpr int count = firstBand + EqualizerSettings::bandCount;

    using Set = std::bitset<count>;
};
