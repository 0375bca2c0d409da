#include "values/descriptions/DisplayTexts.h"
#include "values/descriptions/TextCallbacks.h"

#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(DisplayTexts, NameTheNearestNote)
{
    EXPECT_EQ(FrequencyToNoteText(445), "A4 (+20 cents)");
    EXPECT_EQ(FrequencyToNoteText(520), "C5 (-11 cents)");
    EXPECT_EQ(FrequencyToNoteText(15.5), "B-1 (+7 cents)");
    EXPECT_EQ(FrequencyToNoteText(0), "");
}

TEST(TextCallbacks, HonourTheUnitThatIsTyped)
{
    struct Case {
        const MTextCallback& callback;
        const char* typed;
        double stored;
    };
    for (const Case& c : { Case{ MillisecondsTextCallback, "1.5 s", 1.5 }, { MillisecondsTextCallback, "2Sec", 2 },
             { MillisecondsTextCallback, "1.5", 0.0015 }, { MillisecondsTextCallback, "1e2 ms", 0.1 },
             { MillisecondsTextCallback, "500 us", 0.0005 }, { TimeOrAutoTextHandler, "0.5 min", 30 },
             { FrequencyTextCallback, "1.5k", 1500 }, { DegreesTextCallback, "25 %", 0.25 } })
        EXPECT_DOUBLE_EQ(c.callback.Parse(c.typed).value_or(-1), c.stored) << c.typed;
}
