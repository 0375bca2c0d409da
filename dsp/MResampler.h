#pragma once

#include <span>
#include <vector>

// Stretches or shrinks a row of values along straight lines between them.
class MResampler {
public:
    // Both ends stay where they are. A row without values gives zeros.
    static void Process(std::vector<float>& values, int count);
    // The two don't overlap.
    static void Process(std::span<const float> values, std::span<float> stretched);
};
