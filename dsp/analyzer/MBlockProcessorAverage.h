#pragma once

#include "dsp/analyzer/MBlockProcessor.h"

#include <vector>

// The mean of the last frames. Where they would take too much memory, neighbours share a slot and leave together.
class MBlockProcessorAverage final : public MBlockProcessor {
public:
    MBlockProcessorAverage(int binCount, int length);

    void Reset() override;
    void Add(std::span<const float> bins, int frameCount) override;
    void Get(std::span<float> bins) const override;

private:
    float* GetSlot(int index) { return history.data() + index * sum.size(); }
    void Advance();

    int framesPerSlot;
    int slotCount;
    std::vector<float> history; // the sums of the slots
    std::vector<float> sum; // of all of them
    int slot = 0;
    int framesInSlot = 0; // while it is 0, the slot still holds the oldest frames
    int framesInSum = 0;
    int rounds = 0; // through the slots
};
