#include "values/descriptions/DisplayTexts.h"
#include "values/descriptions/TextCallbacks.h"

#include "tests/support/PrintText.h"

#include <cmath>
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
    for (const auto& [callback, typed] : { std::pair(&PercentTextCallback, "0 dB"), { &FrequencyTextCallback, "10 ms" },
             { &AmplitudeDecibelTextCallback, "50%" }, { &QTextCallback, "440 hz" } })
        EXPECT_EQ(callback->Parse(typed), std::nullopt) << typed;
}

TEST(TextCallbacks, ReadNumbersAsTheyAreWritten)
{
    for (const auto& [typed, hertz] : { std::pair{ "20,000", 20000.0 }, { "1,500 Hz", 1500 }, { "1,500 kHz", 1500 },
             { "2k5", 2500 }, { "20.000", 20000 }, { " 1 500 Hz", 1500 }, { "22 050", 22050 }, { "1.234,5", 1234.5 },
             { "2.000.000", 2e6 }, { "12.50", 12.5 }, { "0.125", 0.125 }, { "440,5", 440.5 }, { "100,250", 100.25 } })
        EXPECT_NEAR(std::pow(10, LogFrequencyTextCallback.Parse(typed).value_or(0)), hertz, 1e-9) << typed;
    for (const auto& [typed, seconds] : { std::pair{ u"1 500 ms", 1.5 }, { u"1'500", 1.5 }, { u"1.234,5 ms", 1.2345 },
             { u"1,234,567 ms", 1234.567 }, { u"\u22121\u2019500 s", -1500 }, { u"1\u202F500\u00A0s", 1500 },
             { u"1.500 ms", 0.0015 }, { u"1,500 ms", 0.0015 }, { u"12 34 ms", 0.012 }, { u"1000 500", 1 } })
        EXPECT_DOUBLE_EQ(MillisecondsTextCallback.Parse(typed).value_or(0), seconds) << testing::PrintToString(typed);
    EXPECT_DOUBLE_EQ(AmplitudeDecibelTextCallback.Parse(u"\u221220 dB").value_or(-1), 0.1);
    EXPECT_DOUBLE_EQ(PercentTextCallback.Parse("12,500").value_or(-1), 0.125) << "one comma is a decimal point";
}
