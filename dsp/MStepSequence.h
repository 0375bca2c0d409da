#pragma once

#include <array>
#include <cstdint>

// A row of levels of equal length.
struct MStepSequence {
    static constexpr int minimalCount = 2;
    static constexpr int maximalCount = 32;
    static constexpr int typeCount = 37;

    int count = 8; // the steps beyond it keep their values
    std::array<float, maximalCount> values = {};
    // Of signal generators only
    std::array<std::int8_t, maximalCount> types = {}; // the shape of each step
    bool isBaseLowest = false; // steps grow from the bottom, not from the middle

    bool operator==(const MStepSequence&) const = default;
};
