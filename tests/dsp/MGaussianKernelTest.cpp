/*
 * Checks the weights of a smoothing kernel, then its use on a wave that repeats. The result of
 * ApplyPeriodic is compared with a plain sum over the neighbours, for widths below and above the
 * period.
 */
#include "dsp/MGaussianKernel.h"

#include <gtest/gtest.h>
#include <numeric>

TEST(MGaussianKernel, WeighsNeighbours)
{
    MGaussianKernel kernel;
    ASSERT_EQ(kernel.GetTaps().size(), 3u);
    EXPECT_NEAR(kernel.GetTaps()[0], 0.0177, 1e-4);
    EXPECT_NEAR(kernel.GetTaps()[1], 0.9646, 1e-4);

    kernel.SetWidth(205);
    // A width counts the neighbours on one side, so there are 2 * 205 + 1 = 411 weights.
    EXPECT_EQ(kernel.GetTaps().size(), 411u);
    EXPECT_NEAR(std::accumulate(kernel.GetTaps().begin(), kernel.GetTaps().end(), 0.0), 1, 1e-5);
}

TEST(MGaussianKernel, SmoothsAPeriodAroundItsEnds)
{
    // A short kernel, one just long enough for the way through the spectrum, and one longer than the period.
    for (const int width : { 30, 31, 300 }) {
        constexpr int count = 200;
        std::vector<float> wave(count);
        wave[0] = 1;
        wave[70] = -2;
        MGaussianKernel kernel;
        kernel.SetWidth(width);

        std::vector<double> expected(count);
        const auto taps = kernel.GetTaps();
        // Two periods are added because the kernel can reach further back than one: for i = 0 and
        // t = -300 the index is -300 + 400 = 100.
        for (int i = 0; i < count; ++i)
            for (int t = -width; t <= width; ++t)
                expected[i] += taps[t + width] * wave[(i + t + 2 * count) % count];

        kernel.ApplyPeriodic(wave.data(), wave.data(), count);
        for (int i = 0; i < count; ++i)
            ASSERT_NEAR(wave[i], expected[i], 1e-6) << "width " << width << ", value " << i;
    }
}
