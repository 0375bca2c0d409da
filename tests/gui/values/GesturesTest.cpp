#include "gui/values/MArrowSlider.h"
#include "gui/values/MKnob.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "tests/gui/values/MValueControlTest.h"
#include "values/descriptions/TextCallbacks.h"

namespace {

using enum MMouseButton;

class ValueGestures : public MValueControlTest {
protected:
    // Types into the prompt that the next gesture opens.
    void WillAnswer(const char* text, MKey end = MKey::Enter)
    {
        InModalLoop([=, this] {
            Type(text);
            Press(end);
        });
    }
};

TEST_F(ValueGestures, EachKindHasItsSpeed)
{
    struct Case {
        const char* kind;
        std::function<MControl&()> show;
        MPoint way;
        double drag, notch;
    };
    for (const Case& c : {
             Case{ "tracker", [&]() -> MControl& { return Show<MTracker>(number); }, { 0, -10 }, -450, 4 },
             Case{ "rotator", [&]() -> MControl& { return Show<MRotator>(number); }, { 3, -10 }, 40, 1 },
             Case{ "knob", [&]() -> MControl& { return Show<MKnob>(number); }, { 0, -10 }, 40, 1 },
             Case{ "value button", [&]() -> MControl& { return Show<MValueButton>(number); }, { 0, -10 }, 40, 1 },
             Case{ "arrow slider", [&]() -> MControl& { return Show<MArrowSlider>(number); }, { 10, 3 }, 40, 1 },
         }) {
        SCOPED_TRACE(c.kind);
        const Spot spot(c.show(), { 10, 10 });
        const auto expectChange = [&](double by, const char* why) {
            EXPECT_NEAR(number.GetValue() - 500, by, 1e-9) << why;
            RightClick(spot);
            EXPECT_EQ(number.GetValue(), 500) << "the right button resets";
        };
        Drag(spot, c.way);
        expectChange(c.drag, "drag");
        Drag(spot, c.way, { .control = true });
        expectChange(10, "Ctrl is fine");
        Drag(spot, c.way, {}, Middle);
        expectChange(10, "so is the middle button");
        Wheel(spot, -2);
        expectChange(-2 * c.notch, "wheel");
        for (const MKey key : { MKey::Home, MKey::Up, MKey::Right, MKey::Right, MKey::Down })
            Press(key);
        expectChange(-498, "keys");
        EXPECT_TRUE(IsUpToDate(*window));
    }
}

TEST_F(ValueGestures, OnlyChangesAreAnnounced)
{
    MTracker& tracker = Show<MTracker>(number);
    Press(MKey::End);
    Press(MKey::End);
    Wheel(tracker, 1);
    EXPECT_EQ(notified->Count(), 1);
    EXPECT_EQ(Shown(tracker), number.GetText());

    number.SetValue(10);
    tracker.Actualise();
    Settle();
    EXPECT_EQ(notified->Count(), 1) << "what the host has set must not be sent back to it";
    EXPECT_TRUE(IsUpToDate(*window));
}

TEST_F(ValueGestures, PointerIsHiddenAndHeldOrElseFollowed)
{
    const Spot dial(Show<MRotator>(number));
    MouseDown(dial);
    MoveBy({ 5, -20 });
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::Hollow);
    MouseUp();
    EXPECT_EQ(GetSystem().GetCursorScreenPosition(), dial.point);
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::ArrowUpDown);

    GetWindows().services.isTabletMode = [] { return true; };
    Drag(dial, { 0, 20 });
    EXPECT_EQ(number.GetValue(), 500) << "the way of a pen that can't be moved back counts once";
}

TEST_F(ValueGestures, EveryPixelOfADragCountsOnce)
{
    const Spot dial(Show<MRotator>(number));
    Hold({ .control = true });

    // A mouse goes on from wherever the pointer is put, and so never meets the edge.
    number.SetValue(0);
    MouseDown(dial);
    for (int pixels = 0; pixels < 900; pixels += 20) {
        MoveBy({ 0, -20 });
        MoveBy({});
        ASSERT_GE(GetSystem().GetCursorScreenPosition().y, 0);
    }
    MouseUp();
    EXPECT_NEAR(number.GetValue(), 900, 1e-6);
    EXPECT_EQ(GetSystem().GetCursorScreenPosition(), dial.point);

    // A pen or a remote desktop tells places, and ignores where the pointer is put.
    number.SetValue(0);
    MouseDown(dial);
    for (int y = dial.point.y; y >= 0; --y) {
        MoveTo(MPoint{ dial.point.x, y });
        MoveBy({});
    }
    MouseUp();
    EXPECT_NEAR(number.GetValue(), dial.point.y, 1e-6);
}

TEST_F(ValueGestures, SmallTurnsOfTheWheelAddUp)
{
    MoveTo(Show<MKnob>(number));
    const auto turn = [&](int times, int delta) {
        while (times-- > 0)
            GetSystem().QueueWheel(delta);
        Settle();
        return number.GetValue() - 500;
    };
    EXPECT_NEAR(turn(14, 8), 0, 1e-9);
    EXPECT_NEAR(turn(4, 8), 1, 1e-9);
    EXPECT_NEAR(turn(1, -120), 0, 1e-9) << "what was left over doesn't weaken a notch the other way";
}

TEST_F(ValueGestures, DragEndsWhenTheMouseIsTakenAway)
{
    MRotator& rotator = Show<MRotator>(number);
    MouseDown(rotator);
    window->GetTopLevel().mouse.Leave();
    MoveBy({ 0, -3 });
    EXPECT_EQ(number.GetValue(), 500);
    EXPECT_NE(GetSystem().GetShownCursor(), MStdCursor::Hollow);
}

TEST_F(ValueGestures, EscapeCancelsTheRestOfTheDragAndLeavesTheWindowOpen)
{
    MTracker& tracker = Show<MTracker>(number, upper);
    window->GetTopLevel().options.closeOnEscape = true;
    MouseDown({ tracker, { 20, 10 } });
    MoveBy({ 170, 0 });
    MoveBy({ 5, 0 });
    EXPECT_GT(number.GetValue(), 800) << "it has pushed the upper end along";
    Press(MKey::Escape);
    MoveBy({ -1, 0 });
    Press(MKey::Escape);
    MouseUp();
    EXPECT_EQ(number.GetValue(), 500);
    EXPECT_EQ(upper.GetValue(), 800);
    EXPECT_TRUE(window->GetTopLevel().IsOpen());
}

TEST_F(ValueGestures, IntervalGivesItsUpperEndToTheRightButtonAndAlt)
{
    MTracker& tracker = Show<MTracker>(number, upper);
    Click({ tracker, { 20, 10 } });
    Drag({ tracker, { 100, 10 } }, { 20, 0 }, {}, Right);
    Wheel(tracker, 1, { .alt = true });
    EXPECT_EQ(Shown(tracker), number.GetTextAt(0.1) + " .. " + upper.GetTextAt(0.604));

    WillAnswer("50");
    RightClick(tracker, { .shift = true });
    EXPECT_EQ(number.GetValue(), 50) << "ends that have crossed change places";
    EXPECT_EQ(upper.GetValue(), 100);
}

TEST_F(ValueGestures, FewItemsPassOneByOne)
{
    MValueNumber<int> count(8, 1, 16);
    MKnob& knob = Show<MKnob>(count);
    MouseDown({ knob, { 10, 10 } });
    for (int pixel = 0; pixel < 25; ++pixel)
        MoveBy({ 0, -1 });
    MouseUp();
    EXPECT_EQ(count.GetValue(), 10);
    Wheel(Show<MTracker>(count), -3);
    EXPECT_EQ(count.GetValue(), 7);
}

TEST_F(ValueGestures, TheClickThatClosesAWindowChangesNothingButADragDoes)
{
    MWindow popup("", { .closeOnDeactivate = true });
    for (const bool isKnob : { true, false }) {
        const Spot spot(isKnob ? static_cast<MControl&>(Show<MKnob>(number)) : Show<MTracker>(number), { 10, 10 });
        number.SetValue(400);
        const auto closeBy = [&](const std::function<void()>& gesture) {
            popup.ShowModeless(window.get());
            popup.GetTopLevel().SetPosition({});
            gesture();
            EXPECT_FALSE(popup.GetTopLevel().IsVisible());
        };
        closeBy([&] { Click(spot); });
        closeBy([&] { DoubleClick(spot); });
        closeBy([&] { RightClick(spot); });
        closeBy([&] { Drag(spot, { 3, -3 }); });
        closeBy([&] {
            window->Activate(); // when hosts may do much, before they pass the click on
            GetSystem().inputDelay = 2000;
            Wait(1000);
            Click(spot);
            GetSystem().inputDelay = 0;
        });
        EXPECT_EQ(number.GetValue(), 400);
        WillAnswer("450");
        closeBy([&] { Click(spot, { .shift = true }); });
        EXPECT_EQ(number.GetValue(), 450);
        closeBy([&] { Drag(spot, { 10, -10 }); });
        EXPECT_NE(number.GetValue(), 450);
        RightClick(spot);
        EXPECT_EQ(number.GetValue(), 500);
    }
}

TEST_F(ValueGestures, WaysToTextEntry)
{
    GetFlatStyle().valueStripWidth = 60;
    MValueNumber<double> share(0, 0, 1, &PercentTextCallback);
    WillAnswer("12,5");
    Click(Show<MTracker>(share), { .shift = true });
    EXPECT_DOUBLE_EQ(share.GetValue(), 0.125);

    InModalLoop([&] {
        EXPECT_EQ(number.GetValue(), 500) << "the strip is no part of the track";
        Type("1");
        Press(MKey::Enter);
    });
    Click({ Show<MTracker>(number), { 150, 10 } });
    EXPECT_EQ(number.GetValue(), 1);
    WillAnswer("1,5");
    DoubleClick(Show<MValueButton>(number));
    EXPECT_EQ(number.GetValue(), 1.5);

    MKnob& knob = Show<MKnob>(number);
    WillAnswer("3");
    Click({ knob, { 10, 10 } }, { .shift = true });
    WillAnswer("4", MKey::Escape);
    Click({ knob, { 100, 10 } });
    EXPECT_EQ(number.GetValue(), 3);
    EXPECT_EQ(notified->Count(), 1);

    GetWindows().services.isTabletMode = [] { return true; };
    Drag({ knob, { 10, 10 } }, { 90, 0 });
    EXPECT_EQ(GetSystem().CountStuckLoops(), 0) << "a drag from the dial that ends on the label";
    knob.textEntryEnabled = false;
    Click({ knob, { 100, 10 } }, { .shift = true });
}

TEST_F(ValueGestures, ATypedValueCountsWhereTheClickOnOkAlsoClosesTheHelp)
{
    MWindow help("", { .closeOnDeactivate = true });
    InModalLoop([&] {
        Type("460");
        MControl& prompt = Find("EditDialog");
        help.ShowModeless(&prompt);
        help.GetTopLevel().SetPosition({});
        Click(*prompt.FindControl("Ok"));
        EXPECT_FALSE(help.GetTopLevel().IsVisible());
    });
    Click(Show<MTracker>(number), { .shift = true });
    EXPECT_EQ(number.GetValue(), 460);
}

TEST_F(ValueGestures, OpenDialogGoesWithItsValueOrItsControl)
{
    MTracker& tracker = Show<MTracker>(number);
    InModalLoop([&] { tracker.SetValue(upper); });
    Click(tracker, { .shift = true });
    InModalLoop([&] {
        notified.reset();
        window->DeleteChildren();
    });
    Click(tracker, { .shift = true });
}

TEST_F(ValueGestures, ControlWithoutValueIgnoresEverything)
{
    MTracker& tracker = Show<MTracker>();
    Drag(tracker, { 10, 10 });
    RightClick(tracker);
    Click(tracker, { .shift = true });
    Wheel(tracker, 1);
    Press(MKey::End);
    EXPECT_EQ(notified->Count(), 0);
}

} // namespace
