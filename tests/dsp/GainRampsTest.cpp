/*
 * Checks in place that sample i is multiplied by start + i * step: 2 * 0.5 = 1.
 */
#include "dsp/GainRamps.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(GainRamps, GainMovesInAStraightLine)
{
    float block[] = { 1, 1, 2, 2 };
    CopyWithGainRamp(block, block, 4, 0, 0.25f);
    EXPECT_THAT(block, ElementsAre(0, 0.25f, 1, 1.5f));
    CopyWithGainRamp(block, block, 4, 2, 0);
    EXPECT_THAT(block, ElementsAre(0, 0.5f, 2, 3));
}
