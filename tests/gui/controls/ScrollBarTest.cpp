#include "gui/controls/MScrollBar.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

// 100 long, with arrows of 10 and a thumb of at least 16.
struct ScrollBar : MWindowTest {
    ScrollBar()
    {
        bar.SetRange({ .maximum = 99, .pageSize = 10 });
        Open(window);
    }

    Spot At(int y) { return { bar, { 5, y } }; }

    MWindow window;
    MScrollBar& bar = window.Add<MScrollBar>("bar");
    MEventSpy<MOnNotifyParams> changes{ bar.onNotify };
};

TEST_F(ScrollBar, KeepsPageAndPositionInsideTheRange)
{
    const struct {
        const char* why;
        MScrollBar::Range wanted, result;
        bool enabled;
    } cases[] = {
        { "the last page is whole", { 0, 99, 95, 10 }, { 0, 99, 90, 10 }, true },
        { "nothing lies before the minimum", { 10, 99, -5, 10 }, { 10, 99, 10, 10 }, true },
        { "all of it in view", { 0, 99, 5, 200 }, { 0, 99, 0, 100 }, false },
        { "an empty list", { 0, -1, 3, 10 }, { 0, -1, 0, 0 }, false },
        { "all numbers there are", { INT_MIN, INT_MAX, INT_MAX, 2 }, { INT_MIN, INT_MAX, INT_MAX - 1, 2 }, true },
    };
    for (const auto& c : cases) {
        bar.SetRange(c.wanted);
        EXPECT_EQ(bar.GetRange(), c.result) << c.why;
        EXPECT_EQ(bar.IsEnabled(), c.enabled) << c.why;
        EXPECT_TRUE(IsUpToDate(window)) << c.why;
    }
    EXPECT_EQ(changes.Count(), 0);
}

TEST_F(ScrollBar, AShortThumbGrowsAndStaysOnTheTrack)
{
    for (const auto& [position, start, end] : { std::tuple(0, 10, 25), { 45, 43, 58 }, { 90, 75, 90 } }) {
        bar.SetPosition(position);
        EXPECT_EQ(bar.ComputeThumb().start, start);
        EXPECT_EQ(bar.ComputeThumb().end, end);
    }
}

TEST_F(ScrollBar, ADraggedThumbNeitherJumpsNorStopsShortOfTheEnds)
{
    bar.SetRange({ .minimum = 10, .maximum = 1009, .position = 500, .pageSize = 5 });
    const MControlLook::Thumb thumb = bar.ComputeThumb();
    MouseDown(At(thumb.end));
    MoveBy({ 3, 0 });
    EXPECT_EQ(bar.GetPosition(), 500);
    MoveBy({ 0, 7 });
    EXPECT_NEAR(bar.ComputeThumb().start, thumb.start + 7, 2);
    MoveTo(At(90));
    EXPECT_EQ(bar.GetPosition(), 1005);
    MoveTo(At(10 + thumb.end - thumb.start));
    EXPECT_EQ(bar.GetPosition(), 10);
    MouseUp();
    MoveTo(At(50));
    EXPECT_EQ(bar.GetPosition(), 10);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(ScrollBar, OneClickBesideTheThumbIsOneStep)
{
    Click(At(95));
    EXPECT_EQ(bar.GetPosition(), 1);
    Drag(At(80), { 1, 2 });
    EXPECT_EQ(bar.GetPosition(), 11) << "however the hand trembles";
    DoubleClick(At(80));
    EXPECT_EQ(bar.GetPosition(), 31);
    Click(At(12));
    EXPECT_EQ(bar.GetPosition(), 21);
    EXPECT_EQ(changes.Count(), 5);
}

TEST_F(ScrollBar, FollowsTheWheel)
{
    bar.increase = 3;
    for (const auto& [orientation, delta, way] : { std::tuple(MAxis::Vertical, 120, -3), { MAxis::Vertical, -120, 3 },
             { MAxis::Vertical, 0, 0 }, { MAxis::Horizontal, -240, -6 }, { MAxis::Horizontal, 240, 6 } }) {
        bar.SetOrientation(orientation);
        bar.SetPosition(50);
        bar.ScrollByWheel(delta);
        EXPECT_EQ(bar.GetPosition() - 50, way) << delta;
    }
}

TEST_F(ScrollBar, ABarWithoutATrackCanBeDragged)
{
    bar.SetSize({ 20, 20 });
    Drag(At(10), { 0, 30 });
    EXPECT_EQ(bar.GetPosition(), 90);
}

} // namespace
