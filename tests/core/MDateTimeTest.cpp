/*
 * Checks day and second counts, writing and reading of dates, and durations in words. The round
 * trip starts from a fixed clock reading, and each text that is read back is compared with the
 * same MDateTime after the fields it cannot hold are cleared.
 */
#include "core/MDateTime.h"

#include "core/MException.h"
#include "core/text/FormatDuration.h"
#include "platform/os/MSystemClock.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(MDateTime, CountsDaysAndSeconds)
{
    const auto count = [](int year, int month, int day) {
        return MDateTime{ static_cast<std::int16_t>(year), static_cast<std::uint8_t>(month),
            static_cast<std::uint8_t>(day) }
            .GetDayNumber();
    };
    EXPECT_EQ(count(1, 1, 1), 0);
    EXPECT_EQ(count(1, 12, 31), 364);
    EXPECT_EQ(count(2000, 3, 1), 730179);
    EXPECT_EQ(count(2000, 2, 30), 730179) << "a day outside its month counts on";
    // A month past December counts as December.
    EXPECT_EQ(count(1980, 13, 1), count(1980, 12, 1));
    // The default is the start of 1980: day 722814 times 86400 seconds.
    EXPECT_EQ(MDateTime().ToSeconds(), 62451129600);
}

TEST(MDateTime, ReadsWhatItWrites)
{
    const MSystemTime time = { 2009, 3, 7, 14, 5, 9, 250 };
    const MSystemClock::Reading reading = { 0, time, {} };
    // The clock gets a pointer to a local, so it is reset before the test ends.
    MSystemClock::Replace(&reading);
    MDateTime now = MDateTime::NowUTC();
    MSystemClock::Replace(nullptr);

    EXPECT_EQ(now.ToString(), "2009-03-07 14:05:09");
    EXPECT_EQ(now.FormatTime(true), "14:05:09.250000");
    EXPECT_EQ(MDateTime::Parse(now.FormatDate() + " " + now.FormatTime(true)), now);
    now.microseconds = 0;
    EXPECT_EQ(MDateTime::Parse("  2009-03-07 14:05:09  "), now);
    now.second = 0;
    EXPECT_EQ(MDateTime::Parse("2009-03-07 14:05"), now);
    now.ParseTime("23:59");
    EXPECT_EQ(now.ToString(), "2009-03-07 23:59:00") << "the date stays";
    EXPECT_THROW(MDateTime::Parse("2009-03-07"), MException);
    EXPECT_EQ(MDateTime::Parse("x y").year, 0) << "a word where a number belongs counts as 0";
}

TEST(FormatDuration, NamesTheTwoLargestUnits)
{
    struct Case {
        int seconds;
        const char* text;
    };
    // 90061 is 86400 + 3600 + 60 + 1, of which the last two parts are left out.
    for (const Case& c : { Case{ 59, "0 min, 59 sec" }, Case{ 3599, "59 min, 59 sec" }, Case{ 3600, "1 hours, 0 min" },
             Case{ 90061, "1 days, 1 hours" }, Case{ -61, "-1 min, -1 sec" } })
        EXPECT_EQ(FormatDuration(c.seconds), c.text);
}
