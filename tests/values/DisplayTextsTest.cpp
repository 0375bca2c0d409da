#include "values/descriptions/DisplayTexts.h"

#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(DisplayTexts, NameTheNearestNote)
{
    EXPECT_EQ(FrequencyToNoteText(445), "A4 (+20 cents)");
    EXPECT_EQ(FrequencyToNoteText(520), "C5 (-11 cents)");
    EXPECT_EQ(FrequencyToNoteText(15.5), "B-1 (+7 cents)");
    EXPECT_EQ(FrequencyToNoteText(0), "");
}
