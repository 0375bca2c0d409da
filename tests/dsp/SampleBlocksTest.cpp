#include "dsp/SampleBlocks.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(SampleBlocks, GainMovesInAStraightLine)
{
    float block[] = { 1, 1, 2, 2 };
    CopyWithGainRamp(block, block, 4, 0, 0.25f);
    EXPECT_THAT(block, ElementsAre(0, 0.25f, 1, 1.5f));
    CopyWithGainRamp(block, block, 4, 2, 0);
    EXPECT_THAT(block, ElementsAre(0, 0.5f, 2, 3));
}

TEST(SampleBlocks, ExpandedSamplesKeepTheirLevel)
{
    const float source[] = { 1, 2 };
    float block[6];
    ExpandSamples(block, source, 2, 3);
    EXPECT_THAT(block, ElementsAre(3, 0, 0, 6, 0, 0));
}

TEST(SampleBlocks, MidAndSideGiveTheSidesBack)
{
    float left[] = { 1, 0.5f }, right[] = { 0.25f, -0.5f };
    EncodeMidSide(left, right, left, right, 2);
    EXPECT_THAT(left, ElementsAre(0.625f, 0));
    DecodeMidSide(left, right, left, right, 2);
    EXPECT_THAT(left, ElementsAre(1, 0.5f));
    EXPECT_THAT(right, ElementsAre(0.25f, -0.5f));
}
