#pragma once

#include "dsp/analyzer/MBlockProcessor.h"

#include <vector>

// The mean of all frames.
class MBlockProcessorAverageInfinite final : public MBlockProcessor {
public:
    explicit MBlockProcessorAverageInfinite(int binCount)
        : sum(binCount)
    {
    }

    void Reset() override;
    void Add(std::span<const float> bins, int frameCount) override;
    void Get(std::span<float> bins) const override;

private:
    // Doubles, because in single precision new frames would be lost in rounding after some minutes of dense overlap.
    std::vector<double> sum;
    double framesInSum = 0;
};
