#include "gui/graphs/MPeakMeter.h"

#include "gui/controls/MButton.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

struct Meter : MWindowTest {
    // One look at so much sound, of which the first channel has that peak.
    void Feed(MMeterLevels& levels, float peak, double seconds = 0.01)
    {
        levels.Raise(0, peak);
        levels.Advance(channelCount, static_cast<int>(seconds * 48000), 48000);
        Wait(MPeakMeter::interval);
    }
    static MBarMeter& GetBar(MControl& item, const char* name = "Channel0")
    {
        return dynamic_cast<MBarMeter&>(*item.FindControl(name));
    }
    static MString GetNumber(MControl& item) { return GetBar(item).GetTextButton()->GetContent().GetText(); }

    MMeterLevels amplitudes, down, up;
    int channelCount = 2;
    MWindow window;
    MPeakMeter& meters = window.AddClient<MPeakMeter>("meters", MAxis::Horizontal);
    MMeterItem& level = meters.AddPeakMeter("Level", amplitudes);
};

TEST_F(Meter, FallsAndHoldsByTheSoundsTimeHoweverOftenItLooks)
{
    Open(window);
    for (const int looks : { 1, 3, 12 }) {
        Feed(amplitudes, 1);
        for (int i = 0; i < looks; ++i)
            Feed(amplitudes, 0, 0.3 / looks);
        EXPECT_NEAR(GetBar(level).GetRanges()[0].upper, 0.7788, 0.0001) << looks;
        EXPECT_EQ(GetBar(level).GetRanges()[1].upper, 1);
    }
    Feed(amplitudes, 0.25, 2);
    EXPECT_EQ(GetBar(level).GetRanges()[1].upper, 0.5);
    EXPECT_EQ(GetNumber(level), "0.00");

    Feed(amplitudes, INFINITY);
    Feed(amplitudes, NAN);
    Wait(20000);
    EXPECT_EQ(GetBar(level).GetRanges()[0].upper, 0) << "it stands although the host has stopped";
    EXPECT_EQ(GetNumber(level), "0.00");
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(Meter, AClickOnANumberResetsAllOrWithControlItsOwn)
{
    MMeterItem& gain = meters.AddGainRangeMeter("Gain", down, up, { -24, 24 });
    Open(window);
    Feed(amplitudes, 0.5);
    Feed(up, 6);
    Feed(down, 12);
    EXPECT_EQ(GetBar(gain).GetRanges()[0].lower, 0.25);
    EXPECT_EQ(GetBar(gain).GetRanges()[0].upper, 0.625);
    EXPECT_EQ(GetNumber(gain), "-12.00");

    Click(*GetBar(gain).GetTextButton(), { .control = true });
    EXPECT_EQ(GetNumber(gain) + GetNumber(level), "0.00-6.02");
    Wait(1000);
    Click(*GetBar(gain).GetTextButton());
    EXPECT_EQ(GetNumber(level), "silence");
}

TEST_F(Meter, ShowsNoReductionAsEmptyAndFullReductionAsFull)
{
    MMeterItem& even = meters.AddGainReductionMeter("R", down, -20);
    MMeterItem& plain = meters.AddGainReductionMeter("S", up);
    Open(window);
    EXPECT_FALSE(GetBar(even).GetRanges()[0].enabled);
    Feed(down, 1);
    Feed(up, 1);
    for (MMeterItem* item : { &even, &plain }) {
        EXPECT_NEAR(GetBar(*item).GetRanges()[0].lower, 0, 1e-6);
        EXPECT_EQ(GetNumber(*item), "silence");
    }
}

TEST_F(Meter, FollowsTheChannelsAndLetsTheUserChooseAmongThem)
{
    Open(window);
    channelCount = 1;
    Feed(amplitudes, 0);
    EXPECT_FALSE(GetBar(level, "Channel1").IsVisible());
    RightClick(GetBar(level)); // no menu

    channelCount = 4;
    Feed(amplitudes, 0);
    InModalLoop([&] {
        Press(MKey::End);
        Press(MKey::Enter);
    });
    RightClick(GetBar(level));
    amplitudes.Raise(3, 0.25);
    Feed(amplitudes, 1);
    EXPECT_EQ(GetBar(level).GetRanges()[0].upper, 0);
    EXPECT_EQ(GetBar(level, "Channel1").GetRanges()[0].upper, 0.5);
}

} // namespace
