/*
 * Feeds a delay with counting numbers, so that each output value tells which input sample it was.
 * One test varies the block sizes and skips a block; the other changes the length while sound is
 * inside.
 */
#include "dsp/Delay.h"

#include <gmock/gmock.h>

#include <numeric>

using MAudioFilters::Delay;

TEST(Delay, BlocksOfAnyLength)
{
    std::vector<float> input(5000);
    std::iota(input.begin(), input.end(), 1.0f);
    for (const int length : { 0, 1, 3, 300, 2000 }) {
        Delay delay;
        delay.SetDelay(length);
        std::vector<float> heard;
        int position = 0;
        for (const int count : { 7, 130, 1, 0, 2500, 600 }) {
            std::vector<float> block(input.begin() + position, input.begin() + position + count);
            // Sound that isn't heard passes all the same.
            if (count == 600)
                delay.Skip(block.data(), count);
            else
                delay.Process(block.data(), block.data(), count);
            heard.insert(heard.end(), block.begin(), block.end());
            position += count;
        }
        std::vector<float> after(input.begin() + position, input.begin() + position + 1000);
        delay.Process(after.data(), after.data(), 1000);
        // 7 + 130 + 1 + 0 + 2500 = 2638 samples went through Process. The 600 skipped ones aren't
        // compared here, but must come out rightly in the next block.
        for (int i = 0; i < 2638; ++i)
            ASSERT_EQ(heard[i], i < length ? 0 : input[i - length]) << length;
        for (int i = 0; i < 1000; ++i)
            ASSERT_EQ(after[i], input[position + i - length]) << length;
    }
}

TEST(Delay, WhatIsOnItsWayIsStretched)
{
    Delay delay;
    delay.SetDelay(100);
    float ramp[100];
    std::iota(ramp, ramp + 100, 0.0f);
    delay.Process(ramp, ramp, 100);
    // The 100 values inside are spread over 199 places: 99 steps over 198 samples, so each sample
    // advances by a half.
    delay.SetDelay(199);
    float stretched[199] = {};
    delay.Process(stretched, stretched, 199);
    for (int i = 0; i < 199; ++i)
        ASSERT_FLOAT_EQ(stretched[i], static_cast<float>(i) / 2);
}
