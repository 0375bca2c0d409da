#pragma once

#include "dsp/analyzer/MBlockProcessor.h"

#include <vector>

// A moving average of the last frames. Where they would take too much memory, consecutive frames are summed into one
// slot and leave the average together.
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
    std::vector<float> history; // for each slot, the sum of its frames
    std::vector<float> sum; // the sum of all slots
    std::vector<int> sounding; // for each slot, how many of its frames weren't silent; only these are summed
    int slot = 0;
    int framesInSlot = 0; // while it is 0, the slot still holds the oldest frames
    int framesInSum = 0; // the sum of `sounding`
    int rounds = 0; // passes through the ring of slots since the sum was last recomputed
};
