#include "dsp/MUpsampler.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(MUpsampler, ExpandedSamplesKeepTheirLevel)
{
    const float source[] = { 1, 2 };
    float block[6];
    ExpandSamples(block, source, 2, 3);
    EXPECT_THAT(block, ElementsAre(3, 0, 0, 6, 0, 0));
}
