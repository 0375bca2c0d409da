/*
 * Checks a value that is described by a constant setting and kept either by itself or behind a
 * getter and a setter.
 */
#include "values/MValueSetting.h"

#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(MValueSetting, SetterHearsOnlyOfNewPossibleValues)
{
    constexpr MSetting gain = { .range = { -24, 24 }, .format = "{+0.2} dB" };
    std::vector<double> stored = { 1.2345 };
    MValueSetting value(
        gain, [&] { return stored.back(); }, [&](double number) { stored.push_back(number); });

    // The text shows 1.2345 as +1.23, so typing it back would cost digits if it counted as a
    // change.
    EXPECT_FALSE(value.SetText(value.GetText())) << "confirming the rounded text";
    EXPECT_FALSE(value.SetText("loud"));
    EXPECT_FALSE(value.SetValue(std::nan("")));
    // 100 is limited to 24 and stored; the step up then finds the end, and the setter stays
    // silent.
    EXPECT_TRUE(value.SetText("100"));
    EXPECT_FALSE(value.Step(1));
    EXPECT_EQ(stored, (std::vector<double>{ 1.2345, 24 }));
}

TEST(MValueSetting, StepsThereAndBackEndExactly)
{
    constexpr MSetting gain = { .range = { -24, 24 } };
    MValueSetting value(gain);
    for (int count = 1; count <= 30; ++count)
        value.Step(count);
    // 1 + 2 + ... + 30 is 465, so one step takes back all thirty.
    value.Step(-465);
    EXPECT_EQ(value.GetValue(), 0);

    // From values that no step meets, also by way of an end.
    for (const double start : { 3.7, -0.1 / 3, 23.9 }) {
        value.SetValue(start);
        for (int count = 1; count <= 3; ++count)
            value.Step(1);
        value.Step(-3);
        // Compared exactly, since rounding errors of the steps must not stay in the value.
        EXPECT_EQ(value.GetValue(), start);
    }
    value.SetValue(23.9);
    value.Step(100);
    value.Step(-1);
    EXPECT_LT(value.GetValue(), 24) << "the way back from an end begins at once";
}

TEST(MValueSetting, ItemsCountFromTheMinimum)
{
    constexpr MSetting count = { .kind = MSetting::Kind::Integer, .range = { 1, 16 }, .defaultValue = 16 };
    MValueSetting value(count);
    EXPECT_EQ(value.GetItemCount(), 16);
    EXPECT_EQ(value.GetItemIndex(), 15);
    // Index 2 is the value 3, as the range begins at 1; the step makes it 4.
    EXPECT_TRUE(value.SetItemIndex(2));
    EXPECT_TRUE(value.Step(1));
    EXPECT_EQ(value.GetText(), "4");
    EXPECT_EQ(value.GetItemText(3), "4");
}
