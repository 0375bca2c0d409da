#pragma once

#include "dsp/analyzer/MBlockProcessor.h"

#include <vector>

// The maximum of each bin, which falls by `decay` with each frame.
class MBlockProcessorMaximum final : public MBlockProcessor {
public:
    MBlockProcessorMaximum(int binCount, float decay);

    void Reset() override;
    void Add(std::span<const float> bins, int frameCount) override;
    void Get(std::span<float> bins) const override;

private:
    std::vector<float> maximum;
    float decay;
};
