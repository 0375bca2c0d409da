#pragma once

#include <span>
#include <vector>

// Resamples a row of values to another length by linear interpolation.
class MResampler {
public:
    // The first and the last value are kept. An empty row gives zeros.
    static void Process(std::vector<float>& values, int count);
    // Like the overload above, into another span, which must not overlap the first.
    static void Process(std::span<const float> values, std::span<float> stretched);
};
