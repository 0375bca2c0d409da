#pragma once

#include <array>
#include <cstdint>

// The data of a step sequencer: a row of equally long steps, each with a level.
struct MStepSequence {
    static constexpr int minimalCount = 2;
    static constexpr int maximalCount = 32;
    static constexpr int typeCount = 37;

    int count = 8; // steps in use; the others keep their values
    std::array<float, maximalCount> values = {};
    // The following two are used only by signal generators.
    std::array<std::int8_t, maximalCount> types = {}; // the shape of each step
    bool isBaseLowest = false; // steps grow from the bottom, not from the middle

    bool operator==(const MStepSequence&) const = default;
};
