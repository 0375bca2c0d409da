/*
 * Checks that a copy shares the referred bytes until MakeWritable gives it its own, so later
 * writes and the zero-filled growth leave the source alone.
 */
#include "core/MData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(MData, CopiesBeforeItWrites)
{
    const unsigned char source[] = { 1, 2, 3 };
    const MData referring = MData::Refer(source, 3);
    MData copy = referring;
    EXPECT_EQ(copy.Bytes(), source);
    copy.MakeWritable()[0] = 9;
    copy.Resize(4);
    EXPECT_THAT(copy.Span(), ElementsAre(9, 2, 3, 0));
    EXPECT_THAT(referring.Span(), ElementsAre(1, 2, 3));
}
