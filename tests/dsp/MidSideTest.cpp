#include "dsp/MidSide.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(MidSide, MidAndSideGiveTheSidesBack)
{
    float left[] = { 1, 0.5f }, right[] = { 0.25f, -0.5f };
    EncodeMidSide(left, right, left, right, 2);
    EXPECT_THAT(left, ElementsAre(0.625f, 0));
    DecodeMidSide(left, right, left, right, 2);
    EXPECT_THAT(left, ElementsAre(1, 0.5f));
    EXPECT_THAT(right, ElementsAre(0.25f, -0.5f));
}
