#include "values/MValueSetting.h"

#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(MValueSetting, SetterHearsOnlyOfNewPossibleValues)
{
    constexpr MSetting gain = { .range = { -24, 24 }, .format = "{+0.2} dB" };
    std::vector<double> stored = { 1.2345 };
    MValueSetting value(
        gain, [&] { return stored.back(); }, [&](double number) { stored.push_back(number); });

    EXPECT_FALSE(value.SetText(value.GetText())) << "confirming the rounded text";
    EXPECT_FALSE(value.SetText("loud"));
    EXPECT_FALSE(value.SetValue(std::nan("")));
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
    value.Step(-465);
    EXPECT_EQ(value.GetValue(), 0);
}

TEST(MValueSetting, ItemsCountFromTheMinimum)
{
    constexpr MSetting count = { .kind = MSetting::Kind::Integer, .range = { 1, 16 }, .defaultValue = 16 };
    MValueSetting value(count);
    EXPECT_EQ(value.GetItemCount(), 16);
    EXPECT_EQ(value.GetItemIndex(), 15);
    EXPECT_TRUE(value.SetItemIndex(2));
    EXPECT_TRUE(value.Step(1));
    EXPECT_EQ(value.GetText(), "4");
    EXPECT_EQ(value.GetItemText(3), "4");
}
