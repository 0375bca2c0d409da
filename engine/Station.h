#pragma once

#include "engine/EqualizerSettings.h"

#include <bitset>

// The filters that sound runs through, numbered in that order: high-pass, low-pass, and the bands.
struct Station {
    static constexpr int highPass = 0, lowPass = 1, firstBand = 2;
    static constexpr int count = firstBand + EqualizerSettings::bandCount;

    using Set = std::bitset<count>;
};
