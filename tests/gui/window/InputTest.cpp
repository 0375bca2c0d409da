/*
 * Sends simulated mouse and keyboard input to a small tree of probes and checks who receives it.
 * The probes write down their events, and TakeLog returns and clears that list, so each check
 * covers just what happened since the last one. Spies count the notifications that result. Most
 * tests are stories in which a step builds on the focus, hover and capture left by the step
 * before, so their lines can't be reordered freely.
 */
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/gui/window/MProbe.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

#include <random>

namespace {

// A window with a, then b and c in a panel.
class Input : public MWindowTest {
protected:
    // The panel is no tab stop, so Tab visits a, b and c. Opening the window already gives a the
    // focus, and its log is emptied to keep that out of the tests.
    Input()
    {
        panel.options.tabStop = false;
        Open(window);
        a.TakeLog();
    }

    MControl* GetFocus() const { return window.GetTopLevel().focus.GetControl(); }

    // The references below are initialized in this order, each from the one it is added to, so the
    // order of declaration matters.
    MWindow window;
    MLayout& row = window.AddLayout<MLayoutHorizontal>();
    MProbe& a = row.Add<MProbe>("a");
    MProbe& panel = row.Add<MProbe>("panel");
    MLayout& column = panel.AddLayout<MLayoutVertical>();
    MProbe& b = column.Add<MProbe>("b");
    MProbe& c = column.Add<MProbe>("c");
};

struct Shortcuts : MEventTarget {
    // The ids are strung together in the order of the calls, so one comparison checks both which
    // shortcuts ran and when.
    void OnKey(const MOnKeyboardShortcutParams& params) { ids += std::to_string(params.shortcutId); }
    std::string ids;
};

TEST_F(Input, AQuickClickCountsAlthoughTheLeaveMessageOvertakesItsRelease)
{
    MEventSpy clicks(b.onClick);
    MoveTo(b);
    MWindowSystem& system = MWindows::Get().GetSystem();
    const MPoint point = b.GetRectangleInWindow().Center();
    // The events go straight to the window system, because the order down, leave, up is the point
    // of the test.
    system.OnMouse(
        &window, { .type = MSystemEvent::Down(MMouseButton::Left), .position = point, .input = { .left = true } });
    system.OnMouseLeave(&window);
    system.OnMouse(&window, { .type = MSystemEvent::LeftUp, .position = point });
    // The click is posted rather than sent at once, so messages have to be processed before it is
    // counted.
    Wait(1);
    EXPECT_EQ(clicks.Count(), 1);
}

TEST_F(Input, AClickFocusesAndIsPostedOnlyWhenReleasedInside)
{
    MEventSpy clicks(b.onClick), rightClicks(b.onRightClick), parentClicks(panel.onClick);
    Click(b);
    EXPECT_EQ(b.TakeLog(), "enter focus down up");
    EXPECT_EQ(a.TakeLog(), "unfocus");
    EXPECT_EQ(panel.TakeLog(), "enter");
    ASSERT_EQ(clicks.Count(), 1);
    EXPECT_EQ(clicks.received[0].position, b.GetRectangleInWindow().Center());

    MouseDown(b);
    MoveTo(a);
    // While the button is held, b has the capture and stays hovered and drawn as clicked, although
    // the mouse is over a.
    EXPECT_TRUE(b.HasCapture() && b.IsHovered() && b.GetDrawState().clicked);
    MouseUp();
    // The leave that was due when the mouse moved to a is made up for after the release. As that
    // happened outside b, no click follows.
    EXPECT_EQ(b.TakeLog(), "down up leave");
    EXPECT_EQ(a.TakeLog(), "enter") << "no release without a press";

    Drag(b, { 900, 0 });
    EXPECT_EQ(b.TakeLog(), "enter down up leave") << "also outside the window";
    EXPECT_FALSE(window.IsHovered());
    RightClick(b);
    // Still the one click from the start: neither the two drags nor the right button added to it.
    EXPECT_EQ(clicks.Count(), 1);
    EXPECT_EQ(rightClicks.Count(), 1);
    EXPECT_EQ(parentClicks.Count(), 0);
}

TEST_F(Input, ADoubleClickThatNobodyWantsIsASecondPress)
{
    MEventSpy clicks(b.onClick), doubleClicks(b.onDoubleClick);
    DoubleClick(b);
    // The double click is offered first. As b doesn't use it, a normal press follows, which makes
    // two clicks and one double click.
    EXPECT_EQ(b.TakeLog(), "enter focus down up double down up");
    EXPECT_EQ(clicks.Count(), 2);
    EXPECT_EQ(doubleClicks.Count(), 1);
    EXPECT_FALSE(panel.IsPressed(MMouseButton::Left) || window.IsPressed(MMouseButton::Left));

    // Once the handler uses the double click, the second "down" is missing from the log.
    b.handler = [](const MSystemEvent& event) { return event.IsDoubleClick(); };
    DoubleClick(b);
    EXPECT_EQ(b.TakeLog(), "down up double up");
}

TEST_F(Input, WhatAChildDoesNotTakeGoesToItsParent)
{
    Wheel(b, -2);
    EXPECT_EQ(panel.TakeLog(), "enter wheel");
    b.SetEnabled(false);
    // Drops what b has logged so far, so that the next check sees only the events of the click.
    b.TakeLog();
    Click(b);
    // The disabled b merely loses the mouse, and the press and release go to the panel instead.
    EXPECT_EQ(b.TakeLog(), "leave");
    EXPECT_EQ(panel.TakeLog(), "down up");

    panel.options.childrenEnabled = false;
    EXPECT_FALSE(c.IsEnabled());
    // An independent control doesn't take over the disabled state that the panel imposes on its
    // children.
    c.options.independent = true;
    EXPECT_TRUE(c.IsEnabled());
}

TEST_F(Input, TabWalksTheTreeAndSurvivesRebuilding)
{
    EXPECT_EQ(GetFocus(), &a);
    // Going back from the first control wraps around to the last one.
    Press(MKey::Tab, { .shift = true });
    EXPECT_EQ(GetFocus(), &c);
    Press(MKey::Up);
    EXPECT_EQ(GetFocus(), &b);

    // Destroys b and c, so their references mustn't be used from here on. The focus must not point
    // to a destroyed control either.
    EXPECT_TRUE(panel.DeleteChildren());
    EXPECT_EQ(GetFocus(), nullptr);
    MProbe& fresh = panel.AddClient<MProbe>();
    panel.Repaint();
    // Without a focus Tab starts at the first control, then goes on to the new one and wraps
    // around.
    for (const MControl* expected : { &a, &fresh, &a }) {
        Press(MKey::Tab);
        EXPECT_EQ(GetFocus(), expected);
    }
}

TEST_F(Input, TheFocusLeavesWhatIsHiddenOrDisabled)
{
    b.SetFocus();
    panel.SetCollapsed(true);
    EXPECT_EQ(GetFocus(), &a);
    panel.SetCollapsed(false);

    b.SetFocus();
    // The links form a ring, so passing on the disabled state has to end when it comes back to b.
    b.linkedControl = &c;
    c.linkedControl = &b;
    b.SetEnabled(false);
    EXPECT_FALSE(c.IsEnabled());
    // c would be the nearest candidate but has been disabled along with b, so the focus goes to a.
    EXPECT_EQ(GetFocus(), &a);

    a.SetVisible(false);
    EXPECT_EQ(GetFocus(), nullptr) << "or it would go on getting keys";
    a.SetFocus();
    // Hidden controls refuse the focus even when asked directly.
    EXPECT_EQ(GetFocus(), nullptr);
}

TEST_F(Input, ShortcutsComeBeforeOrAfterTheFocusedControl)
{
    Shortcuts seen;
    const auto add = [&](MControl& control, MKeyboardShortcut shortcut) {
        control.shortcuts.ConnectHandler({ &seen, &Shortcuts::OnKey, shortcut });
    };
    add(window, { .key = MKey('S'), .modifiers = { .control = true }, .shortcutId = 1 });
    // This one differs from the first by modifiersSubset alone, and so also answers to a set of
    // modifiers that isn't exactly its own.
    add(window, { .key = MKey('S'), .modifiers = { .control = true }, .modifiersSubset = true, .shortcutId = 2 });
    add(panel, { .key = MKey('P'), .scope = MShortcutScope::Preview, .shortcutId = 3 });
    add(window, { .key = MKey('U'), .shortcutId = 4 });
    b.handler = [](const MSystemEvent& event) { return event.key == MKey('U'); };
    MouseDown(b);
    b.TakeLog();

    Press(MKey('P'));
    // The preview shortcut took the key before b could see it, but the character still arrives.
    EXPECT_EQ(b.TakeLog(), "char");
    Press(MKey('S'), { .control = true });
    Press(MKey('S'), { .control = true, .shift = true });
    Press(MKey('S'));
    Press(MKey('U'));
    // P gives 3, and Ctrl+S gives 1 and 2, as one shortcut doesn't keep the other from running.
    // The last 2 is due to modifiersSubset. U gives nothing, because b uses the key before the
    // window's shortcut gets its turn.
    EXPECT_EQ(seen.ids, "3122");
}

TEST_F(Input, UnusedKeysReachDefaultControlsHelpAndTheHost)
{
    struct Default : MProbe {
        using MProbe::MProbe;
        bool WindowEventHook(const MSystemEvent& event) override { return event.key == MKey::Enter; }
    };
    // The result tells whether the window used the key. False leaves it to the host.
    const auto press = [&](MKey key) { return GetSystem().OnKey(&window, MSystemEvent::KeyDown, key); };
    EXPECT_FALSE(press(MKey::Enter));
    Default& ok = panel.Add<Default>();
    ok.SetDefaultControl();
    EXPECT_TRUE(press(MKey::Enter));
    ok.SetEnabled(false);
    EXPECT_FALSE(press(MKey::Enter));
    // The window has to forget its default control when that is destroyed, or the next Enter would
    // reach a dead object.
    delete &ok;
    EXPECT_FALSE(press(MKey::Enter));

    const MControl* explained = nullptr;
    GetWindows().services.showHelp = [&](MControl& control, MHelpRequest) { explained = &control; };
    MoveTo(c);
    press(MKey::F1);
    // Help is about the control under the mouse, although a has the focus.
    EXPECT_EQ(explained, &c);

    window.GetTopLevel().options.closeOnEscape = false;
    EXPECT_FALSE(press(MKey::Escape));
    window.GetTopLevel().options.closeOnEscape = true;
    EXPECT_TRUE(press(MKey::Escape));
    EXPECT_FALSE(window.GetTopLevel().IsVisible());
}

TEST_F(Input, WhoGetsAKeysPressGetsItsRelease)
{
    using enum MSystemEvent::Type;
    // b uses whatever comes from the keyboard and a uses nothing, so the focused control decides
    // whether a press is used.
    b.handler = [](const MSystemEvent& event) { return event.IsFromKeyboard(); };
    struct Case {
        const char* why;
        MProbe& focused;
        MSystemEvent::Type type;
        char key;
        // The expected result of OnKey: true if the key was used here, false if the host gets it.
        bool isUsed;
        bool isRepeated = false;
        bool reachesHost = true;
    };
    // The rows run in order and share the record of held keys. After a press that went to the
    // host, its release goes there too, even if b would use it, or the note would never end.
    // Releases are matched key by key: A and S may overlap, and each release is used because its
    // press was.
    for (const Case& c : {
             Case{ "the host plays a note", a, KeyDown, 'A', false },
             { "which is held", b, KeyDown, 'A', true, true },
             { "and ends", b, KeyUp, 'A', false },
             { "a host that asks first doesn't tell repetitions from presses", a, KeyDown, 'A', false },
             { "which is held", b, KeyDown, 'A', true },
             { "and ends", b, KeyUp, 'A', false },
             { "a note that began in the host's own window is held", b, KeyDown, 'A', true, true },
             { "and ends", b, KeyUp, 'A', false },
             { "fast typing", b, KeyDown, 'A', true },
             { "fast typing", b, KeyDown, 'S', true },
             { "fast typing", b, KeyUp, 'A', true },
             { "fast typing", b, KeyUp, 'S', true },
             { "a key that closes a prompt", b, KeyDown, 'A', true },
             { "is released over what uses none", a, KeyUp, 'A', true },
             { "a dialog keeps also what it doesn't use", a, KeyDown, 'A', false, false, false },
             { "and its release", a, KeyUp, 'A', true },
         }) {
        c.focused.SetFocus();
        EXPECT_EQ(GetSystem().OnKey(&window, c.type, MKey(c.key), 0, c.isRepeated, c.reachesHost), c.isUsed) << c.why;
    }

    b.SetFocus();
    GetSystem().OnKey(&window, KeyDown, MKey('A'));
    // After this wait the press recorded above no longer counts, so the next release is left to
    // the host although b used a press of the same key.
    b.SetTimer(10);
    Wait(20);
    EXPECT_FALSE(GetSystem().OnKey(&window, KeyUp, MKey('A'))) << "of a later press, as another window got the first's";
}

TEST_F(Input, TheCursorIsThatOfTheControlThatHasTheMouse)
{
    panel.options.link = true;
    // As part of its parent b shows the panel's link cursor, while c keeps its own arrow.
    b.options.partOfParent = true;
    MoveTo(c);
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::Arrow);
    MouseDown(b);
    MoveTo(a);
    // The mouse is over a, but b has the capture and so decides on the cursor.
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::Link);
    GetWindows().SetForcedCursor(MStdCursor::Wait);
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::Wait);
    GetWindows().ResetForcedCursor();
    MouseUp();
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::Arrow);

    EXPECT_TRUE(c.SetCursorPosition({ 3, 4 }));
    GetWindows().services.isTabletMode = [] { return true; };
    EXPECT_FALSE(c.SetCursorPosition({ 9, 9 }));
    // In tablet mode the call is refused and the cursor stays where the first call put it.
    EXPECT_EQ(c.GetCursorPosition(), (MPoint{ 3, 4 }));
}

TEST_F(Input, ADragEndsWhenItsControlIsHiddenOrItsWindowLosesTheMouse)
{
    MouseDown(b);
    b.TakeLog();
    panel.SetVisible(false);
    EXPECT_EQ(b.TakeLog(), "leave hidden unfocus");
    EXPECT_FALSE(b.HasCapture() || b.IsPressed(MMouseButton::Left));
    // Releases the simulated button, so that the second half starts with a fresh press.
    MouseUp();

    MouseDown(a);
    a.TakeLog();
    MWindow other({}, { .position = { 5, 5 } });
    // Otherwise the window would be centred and not stay at the position given above.
    other.GetTopLevel().options.moveToScreenCenter = false;
    Open(other);
    EXPECT_EQ(a.TakeLog(), "leave");
    EXPECT_FALSE(a.HasCapture());
}

TEST_F(Input, AnInactiveWindowHearsTheMouseOnlyWhereItAsksTo)
{
    b.options.mouseWhenInactive = true;
    // Takes the activation away from the window, which the following checks rely on.
    Click(MPoint{ 0, 0 });
    MoveTo(b);
    EXPECT_TRUE(b.IsHovered());
    MoveTo(c);
    EXPECT_FALSE(window.IsHovered() || window.GetTopLevel().IsActive());

    window.GetTopLevel().options.activateOnMouse = true;
    // The mouse hasn't changed its place since the last move to c. What differs is the option,
    // which now makes the move activate the window.
    MoveTo(c);
    EXPECT_TRUE(c.IsHovered() && window.GetTopLevel().IsActive());
}

TEST_F(Input, AFailingHandlerLeavesTheMouseFree)
{
    // Throws during the release, when b still has the capture. That has to be given up on the way
    // out as well.
    b.handler = [](const MSystemEvent& event) { return event.IsRelease() ? throw MException("No.") : false; };
    Click(b);
    EXPECT_FALSE(b.HasCapture());
}

TEST_F(Input, DroppedFilesReachTheNearestControlThatAcceptsThem)
{
    struct Target : MProbe {
        using MProbe::MProbe;
        // The sum serves as the answer too: a count other than zero means that the files were
        // taken.
        bool OnDropFiles(const MStringList& paths) override { return ticks += paths.Count(); }
    };
    Target& target = a.AddClient<Target>();
    MProbe& inner = target.AddClient<MProbe>();
    target.options.acceptFiles = window.options.acceptFiles = true;
    window.Repaint();
    MStringList paths;
    paths.Add("a.wav");
    Drop(inner, paths);
    // b lies outside the target, so this drop goes up to the window and leaves the target's count
    // at 1.
    Drop(b, paths);
    EXPECT_EQ(target.ticks, 1);
}

// The sanitizers are the judge here.
TEST_F(Input, HandlersMayDestroyAnythingAtAnyTime)
{
    // The fixed seed makes each run repeat the same choices, so a failure can be reproduced.
    std::mt19937 random(1);
    window.GetTopLevel().HideWindowTree();
    std::unique_ptr<MProbe> victim;
    // The references turn null when their control is destroyed, so the list can keep entries for
    // controls that are long gone.
    std::vector<MControlRef> controls;
    const auto pick = [&] { return controls[random() % controls.size()].Get(); };
    // Called for the events of every probe in the tree. In about one of five cases it changes or
    // destroys a random control, which may be the very one whose handler is running.
    const auto sabotage = [&](const MSystemEvent&) {
        MControl* chosen = pick();
        if (chosen == nullptr || random() % 5 != 0)
            return false;
        switch (random() % 6) {
        case 0:
            chosen->SetVisible(!chosen->IsVisible());
            break;
        case 1:
            chosen->SetEnabled(!chosen->IsEnabled());
            break;
        case 2:
            chosen->SetCollapsed(!chosen->IsCollapsed());
            break;
        case 3:
            chosen->DeleteChildren();
            break;
        case 4:
            chosen->Close(MModalValue::OK);
            break;
        default:
            // The window belongs to victim and must be destroyed through it, or it would be
            // deleted twice. Other controls are deleted directly.
            chosen->IsWindow() ? victim.reset() : delete chosen;
        }
        return true;
    };

    for (int round = 0; round < 400; ++round) {
        victim = std::make_unique<MProbe>(nullptr);
        victim->GetTopLevel().Create({});
        victim->handler = sabotage;
        controls = { victim.get() };
        for (int i = 0; i < 6; ++i) {
            // The parent is drawn from the controls made so far, so the trees vary between flat
            // and deep.
            MProbe& added = pick()->AddLayout<MLayoutLeft>().Add<MProbe>();
            added.handler = sabotage;
            added.SetTimer(30);
            controls.push_back(&added);
        }
        victim->ShowModeless(nullptr);
        for (int gesture = 0; gesture < 6; ++gesture) {
            // Any event since the window was shown may have destroyed the target or the whole
            // window, so it is picked anew and checked for null.
            if (const MControl* target = pick())
                gesture % 2 == 0 ? DoubleClick(*target) : Drag(*target, { 50, 0 });
            Press(MKey::Tab);
            // Longer than the timers' 30 ms, so handlers also run from timer events and not just
            // from input.
            Wait(40);
        }
        victim.reset();
    }
}

} // namespace
