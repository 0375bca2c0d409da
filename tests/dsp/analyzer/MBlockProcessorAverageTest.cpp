#include "dsp/analyzer/MBlockProcessorAverage.h"

#include <gtest/gtest.h>

namespace {

float GetMean(const MBlockProcessor& processor, int binCount)
{
    std::vector<float> bins(binCount);
    processor.Get(bins);
    return bins.back();
}

} // namespace

TEST(BlockProcessorAverage, HoldsTheLastFramesWithoutDrift)
{
    MBlockProcessorAverage average(1, 5);
    for (int frame = 0; frame < 300000; ++frame)
        average.Add(std::array{ -0.37f * static_cast<float>(frame % 61) }, 1);
    average.Add(std::array{ -1.0f }, 3);
    average.Add(std::array{ -6.0f }, 2);
    EXPECT_NEAR(GetMean(average, 1), -3, 2e-5);
}

TEST(BlockProcessorAverage, SharesSlotsWhereFramesAreTooMany)
{
    constexpr int binCount = 1 << 17; // 16 slots of 100 frames
    MBlockProcessorAverage average(binCount, 1600);
    average.Add(std::vector(binCount, -10.0f), 150);
    EXPECT_FLOAT_EQ(GetMean(average, binCount), -10);
    average.Add(std::vector(binCount, -2.0f), 1500);
    EXPECT_FLOAT_EQ(GetMean(average, binCount), (50 * -10 + 1500 * -2) / 1550.0f);
}
