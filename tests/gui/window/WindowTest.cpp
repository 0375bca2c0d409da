#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/gui/window/MProbe.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

#include <random>

namespace {

// Needs 104 by 72 and stretches.
struct Sample : MWindow {
    explicit Sample(MSize size = { 1, 1 })
        : MWindow({}, { .size = size })
    {
        body.stretches = MStretchFlags::Both();
    }

    MProbe& body = AddClient<MProbe>("body", MSize{ 100, 50 });
    MTopLevel& top = GetTopLevel();
};

class Window : public MWindowTest {
protected:
    Window() { Open(window); }

    Sample window{ { 300, 200 } };
};

TEST_F(Window, OpensCentredAndShrinksWhereNothingStretches)
{
    EXPECT_EQ(window.top.GetRectangle(), (MRect{ 809, 419, 300, 200 }));

    GetSystem().workAreas.push_back({ 1920, 0, 1000, 800 });
    window.top.SetPositionInsideWorkArea({ 2900, -50 });
    EXPECT_EQ(window.top.GetRectangle(), (MRect{ 2620, 0, 300, 200 }));

    Sample dialog({ 300, 200 });
    dialog.body.stretches.vertical = false;
    dialog.ShowModeless(&window);
    EXPECT_EQ(dialog.top.GetRectangle(), (MRect{ 2269, 363, 300, 72 })) << "on its owner's monitor";
    EXPECT_TRUE(dialog.top.options.resizableX);
    EXPECT_FALSE(dialog.top.options.resizableY);
}

TEST_F(Window, IsMovedByItsCaptionAndResizedByItsEdges)
{
    struct Case {
        const char* why;
        MPoint grab, delta;
        MRect expected;
    };
    window.top.options.maximalSize.width = 400;
    for (const Case& c : {
             Case{ "caption", { 150, 12 }, { 40, -30 }, { 540, 470, 300, 200 } },
             Case{ "a control is no handle", { 150, 100 }, { 40, -30 }, { 500, 500, 300, 200 } },
             Case{ "right edge", { 299, 100 }, { 40, 30 }, { 500, 500, 340, 200 } },
             Case{ "a corner reaches further in", { 10, 10 }, { -20, -10 }, { 480, 490, 320, 210 } },
             Case{ "the right edge stays at the least size", { 1, 100 }, { 280, 0 }, { 696, 500, 104, 200 } },
             Case{ "and at the largest", { 1, 100 }, { -280, 0 }, { 400, 500, 400, 200 } },
         }) {
        window.top.SetRectangle({ 500, 500, 300, 200 });
        Drag({ window, c.grab }, c.delta);
        EXPECT_EQ(window.top.GetRectangle(), c.expected) << c.why;
        EXPECT_EQ(window.body.GetSize().width, c.expected.width - 4) << c.why;
        EXPECT_FALSE(window.HasCapture() || window.IsPressed(MMouseButton::Left)) << c.why;
        EXPECT_TRUE(IsUpToDate(window)) << c.why;
    }
    MoveTo({ window, { 1, 100 } });
    EXPECT_EQ(GetSystem().GetShownCursor(), MStdCursor::ArrowLeftRight);
}

TEST_F(Window, MaximizesMinimizesAndCollapses)
{
    const MRect normal = window.top.GetRectangle();
    window.top.Maximize();
    window.top.Maximize();
    Drag({ window, { 150, 12 } }, { 40, 40 });
    EXPECT_EQ(window.top.GetRectangle(), GetSystem().GetWorkArea());
    window.top.Restore();
    EXPECT_EQ(window.top.GetRectangle(), normal);

    window.SetCollapsed(true);
    EXPECT_EQ(window.top.GetRectangle().Size(), (MSize{ 300, 22 }));
    window.SetCollapsed(false);
    EXPECT_EQ(window.top.GetRectangle(), normal);

    Sample dialog;
    dialog.ShowModeless(&window);
    dialog.top.Minimize();
    EXPECT_TRUE(window.top.GetSystemWindow()->IsMinimized());
    window.top.Restore();
    EXPECT_TRUE(window.top.IsActive());
}

TEST_F(Window, InAHostsWindowItStaysInTheCornerAndTakesTheKeyboardWhenClicked)
{
    Sample editor({ 200, 100 });
    editor.top.SetSystemParent(GetSystem().AddForeignWindow("Host", { 50, 60, 400, 300 }).GetSystemHandle());
    editor.Show();
    MoveTo(editor.body);
    EXPECT_FALSE(editor.top.IsActive() || editor.body.IsHovered());

    Drag({ editor, { 100, 12 } }, { 30, 30 });
    Drag({ editor, { 1, 50 } }, { 30, 0 });
    Drag({ editor, { 199, 99 } }, { 30, 20 });
    EXPECT_EQ(editor.top.GetRectangle(), (MRect{ 50, 60, 230, 120 }));
    EXPECT_TRUE(editor.top.IsActive());
    EXPECT_FALSE(editor.top.CanMinimize());

    Sample dialog;
    InModalLoop([&] {
        Click(MPoint{ 400, 300 });
        EXPECT_FALSE(dialog.top.IsActive());
        Click(editor.body);
        EXPECT_TRUE(dialog.top.IsActive()) << "it would stay behind the host's window, and the editor would seem dead";
        Click(MPoint{ 400, 300 });
        GetSystem().OnMouse(&editor, { .type = MSystemEvent::LeftDoubleClick });
        EXPECT_TRUE(dialog.top.IsActive()) << "the host would get what is typed after a double click";
        Press(MKey::Escape);
    });
    dialog.ShowModal(&editor);
}

TEST_F(Window, OnlyAModalDialogBlocksItsOwner)
{
    MEventSpy clicks(window.body.onClick);
    const Spot beside = { window.body, { 3, 3 } };
    Sample dialog, inner;
    InModalLoop([&] {
        Click(beside);
        EXPECT_TRUE(dialog.top.IsActive());
        InModalLoop([&] {
            window.Activate();
            EXPECT_TRUE(inner.top.IsActive());
            Press(MKey::Escape);
        });
        EXPECT_EQ(inner.ShowModal(&dialog), MModalValue::Cancel);
        dialog.Close(MModalValue::Yes);
        dialog.Close(MModalValue::No);
    });
    EXPECT_EQ(dialog.ShowModal(&window.body), MModalValue::Yes);
    EXPECT_EQ(clicks.Count(), 0);
    EXPECT_TRUE(window.top.IsActive());

    MEventSpy closes(dialog.onClose);
    dialog.ShowModeless(&window);
    Click(beside);
    EXPECT_EQ(clicks.Count(), 1);
    GetSystem().QueueCloseRequest(&dialog);
    Settle();
    EXPECT_EQ(closes.Count(), 1);
    EXPECT_EQ(dialog.top.GetModalResult(), MModalValue::Cancel);
}

TEST_F(Window, NestedModalLoopsEndAsCancelledWhateverBefallsTheirOwner)
{
    std::unique_ptr<Sample> owner, outer;
    const std::pair<const char*, std::function<void()>> cases[] = {
        { "hidden", [&] { owner->top.HideWindowTree(); } },
        { "closed", [&] { owner->top.Close(); } },
        { "destroyed", [&] { owner.reset(); } },
        { "the dialog itself is destroyed", [&] { outer.reset(); } },
        { "the host quits", [&] { GetSystem().QueueQuit(); } },
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.first);
        owner = std::make_unique<Sample>();
        outer = std::make_unique<Sample>();
        Sample inner;
        Open(*owner);
        InModalLoop([&] { EXPECT_EQ(inner.ShowModal(outer.get()), MModalValue::Cancel); });
        InModalLoop(each.second);
        EXPECT_EQ(outer->ShowModal(owner.get()), MModalValue::Cancel);
        if (owner != nullptr)
            Open(*owner);
        EXPECT_FALSE(inner.top.IsVisible() || (outer != nullptr && outer->top.IsVisible()));
    }
    EXPECT_TRUE(GetSystem().IsQuitPending()) << "the host still has to see it";
}

TEST_F(Window, OwnedWindowsHideAndReturnWithTheirOwnerButPopupsClose)
{
    Sample tool, popup, neverShown;
    MEventSpy popupCloses(popup.onClose), otherCloses(neverShown.onClose);
    neverShown.top.SetOwner(&window);
    tool.ShowModeless(&window);
    popup.top.options.closeOnDeactivate = true;
    popup.ShowModeless(&window);

    window.top.HideWindowTree();
    EXPECT_FALSE(tool.top.IsVisible());
    window.Show();
    EXPECT_TRUE(tool.top.IsVisible());
    EXPECT_FALSE(popup.top.IsVisible());

    window.top.Close();
    EXPECT_FALSE(tool.top.IsOpen());
    EXPECT_EQ(popupCloses.Count(), 1);
    EXPECT_EQ(otherCloses.Count(), 0);
}

TEST_F(Window, AClickElsewhereClosesAWindowAndDoesWhatItWasMeantTo)
{
    MEventSpy clicks(window.body.onClick);
    GetSystem().AddForeignWindow("Main MIXER", { 0, 0, 100, 100 });
    GetSystem().AddForeignWindow("Browser", { -100, 0, 100, 100 });
    Sample popup, child;
    popup.top.options.closeOnDeactivate = true;
    popup.ShowModeless(&window);

    child.ShowModeless(&popup);
    child.Close(MModalValue::OK);
    Click(MPoint{ 50, 50 });
    EXPECT_TRUE(popup.top.IsActive()) << "neither its own dialog nor a host's mixer closes it";

    Click({ window.body, { 3, 3 } });
    EXPECT_FALSE(popup.top.IsVisible());
    EXPECT_EQ(clicks.Count(), 1);

    popup.ShowModeless(&window);
    Click(MPoint{ -50, 50 });
    EXPECT_FALSE(popup.top.IsVisible() || window.top.IsActive()) << "its owner comes in front of another program";
}

TEST_F(Window, TheSecondPressOfADoubleClickHitsNoOtherWindowThanTheFirst)
{
    Sample dialog({ 300, 200 });
    MEventSpy clicks(window.body.onClick), dialogClicks(dialog.body.onClick);
    On(window.body, window.body.onClick, [&] { dialog.ShowModeless(&window); });
    On(dialog.body, dialog.body.onClick, [&] { dialog.Close(MModalValue::OK); });
    const auto pressAgain = [&] {
        Wait(300); // a window may take that long to open
        for (const auto type : { MSystemEvent::LeftDown, MSystemEvent::LeftUp })
            GetSystem().QueueButton(type);
        Settle();
    };
    Click(window.body);
    pressAgain();
    pressAgain();
    EXPECT_EQ(dialogClicks.Count(), 0);
    Click(dialog.body);
    pressAgain();
    EXPECT_EQ(clicks.Count(), 1);
    EXPECT_EQ(dialogClicks.Count(), 1);
}

TEST_F(Window, APopupStaysWhereADoubleClickHasOpenedIt)
{
    Sample popup;
    popup.top.options.closeOnDeactivate = true;
    MEventSpy closes(popup.onClose);
    On(window.body, window.body.onClick, [&] { popup.ShowModeless(&window); });
    const Spot beside = { window.body, { 3, 3 } };
    for (const bool isTriple : { false, true }) {
        DoubleClick(beside);
        if (isTriple)
            for (const auto type : { MSystemEvent::LeftDown, MSystemEvent::LeftUp })
                GetSystem().QueueButton(type);
        Settle();
        EXPECT_TRUE(popup.top.IsActive());
        EXPECT_EQ(closes.Count(), 0);
        Click({ window, { 100, 12 } });
        EXPECT_EQ(closes.Count(), 1) << "a click elsewhere needs no pause";
        closes.received.clear();
    }
    Click(beside);
    Press(MKey::Escape);
    Wait(MClicks::closingTime);
    GetSystem().QueueButton(MSystemEvent::LeftDown);
    GetSystem().QueueButton(MSystemEvent::LeftUp);
    Settle();
    EXPECT_TRUE(popup.top.IsActive()) << "it was gone";

    popup.Close(MModalValue::Cancel);
    popup.top.options.closeOnDeactivate = false;
    DoubleClick(beside);
    EXPECT_TRUE(popup.top.IsActive()) << "what isn't a popup is opened again, or it would be without the keyboard";
}

TEST_F(Window, APopupGivesWayToAWindowThatInsistsOnTheFocus)
{
    MProbe insistent(nullptr);
    Open(insistent);
    Sample popup;
    popup.top.options.closeOnDeactivate = true;
    popup.top.options.moveToScreenCenter = false;
    On(insistent, insistent.onClick, [&] {
        popup.ShowModeless(&insistent);
        insistent.handler = [&](const MSystemEvent& event) {
            if (event.type == MSystemEvent::Activation && !event.activated)
                insistent.Activate();
            return false;
        };
    });
    DoubleClick(insistent);
    EXPECT_TRUE(insistent.GetTopLevel().IsActive());
    insistent.handler = nullptr;
}

TEST_F(Window, AClickElsewhereClosesAllPopupsAboveTheWindowThatItHits)
{
    Sample settings, prompt;
    settings.top.options.closeOnDeactivate = prompt.top.options.closeOnDeactivate = true;
    prompt.top.options.moveToScreenCenter = false;
    MMemoryWindow& browser = GetSystem().AddForeignWindow("Browser", { -100, 0, 100, 100 });
    MEventSpy clicks(window.body.onClick);
    const auto clickBelowBoth = [&] { Click({ window.body, { 3, 3 } }); };
    struct Case {
        const char* why;
        std::function<void()> act;
        bool keepsClick;
        bool leavesSettings;
        int clicks;
    };
    for (const Case& c : std::initializer_list<Case>{
             { "the window below both", clickBelowBoth, false, false, 1 },
             { "a prompt keeps the click", clickBelowBoth, true, false, 0 },
             { "the window between", [&] { Click(settings.body); }, false, true, 0 },
             { "another program", [&] { browser.Activate(); }, false, false, 0 },
         }) {
        prompt.top.options.keepsClosingClick = c.keepsClick;
        clicks.received.clear();
        InModalLoop([&] {
            InModalLoop(c.act);
            prompt.ShowModal(&settings);
            EXPECT_EQ(settings.top.IsVisible(), c.leavesSettings) << c.why;
            EXPECT_EQ(clicks.Count(), c.clicks) << c.why;
            settings.Close(MModalValue::OK);
        });
        settings.ShowModal(&window);
        clickBelowBoth();
        EXPECT_EQ(clicks.Count(), c.clicks + 1) << c.why;
    }
}

TEST_F(Window, ADialogWaitsForOneThatOpenedDuringItsLoop)
{
    Sample otherEditor;
    Open(otherEditor);
    for (MControl* owner : { &window, &otherEditor }) {
        Sample first, second;
        InModalLoop([&] {
            first.top.SetPosition({ 10, 10 });
            second.ShowModal(owner);
            EXPECT_TRUE(first.top.IsActive() || owner != &window);
            first.Close(MModalValue::OK);
        });
        InModalLoop([&] {
            Click(first.body);
            EXPECT_TRUE(second.top.IsActive()) << "the first could be answered, but would not go away";
            Click({ window.body, { 3, 3 } });
            Press(MKey::Escape);
        });
        EXPECT_EQ(first.ShowModal(&window), MModalValue::OK);
    }
}

TEST_F(Window, APressThatADialogInterruptedBeginsNoEndlessDrag)
{
    Sample dialog;
    MProbe& field = window.AddLayout<MLayoutTop>().Add<MProbe>();
    window.Repaint();
    field.SetFocus();
    field.handler = [&](const MSystemEvent& event) {
        return event.type == MSystemEvent::FocusLost && dialog.ShowModal(&window) == MModalValue::OK;
    };
    InModalLoop([&] {
        MouseUp();
        Press(MKey::Escape);
    });
    MouseDown(window.body);
    MoveBy({ 5, 0 });
    EXPECT_FALSE(window.body.HasCapture() || window.body.IsPressed(MMouseButton::Left));
}

TEST_F(Window, TheOldWindowHearsOfActivationFirstAndWhoGetsIt)
{
    MProbe first(nullptr), second(nullptr);
    Open(first);
    std::vector<std::tuple<MControl*, bool, MControl*>> heard;
    for (MProbe* each : { &first, &second })
        each->handler = [&heard, each](const MSystemEvent& event) {
            if (event.type == MSystemEvent::Activation)
                heard.emplace_back(each, event.activated, event.other);
            return false;
        };
    Open(second);
    EXPECT_EQ(heard, (decltype(heard){ { &first, false, &second }, { &second, true, nullptr } }));
    first.handler = second.handler = nullptr;
}

// The sanitizers are the judge here, and that no window stays blocked.
TEST_F(Window, HandlersMayOpenHideAndDestroyEachOthersWindows)
{
    std::mt19937 random(1);
    std::array<std::unique_ptr<MProbe>, 4> windows;
    const auto pick = [&]() -> std::unique_ptr<MProbe>& { return windows[random() % windows.size()]; };
    int mischiefLeft = 0;
    int loops = 0;
    bool finished = false;
    const auto use = [&] {
        if (const MControl* target = pick().get())
            Click(*target);
    };
    const auto sabotage = [&](const MSystemEvent&) {
        std::unique_ptr<MProbe>& chosen = pick();
        if (chosen == nullptr || random() % 3 != 0 || mischiefLeft-- <= 0)
            return false;
        switch (random() % 6) {
        case 0:
            chosen.reset();
            break;
        case 1:
            chosen->GetTopLevel().HideWindowTree();
            break;
        case 2:
            chosen->Close(MModalValue::OK);
            break;
        case 3:
            chosen->ShowModeless(pick().get());
            break;
        default:
            ++loops;
            chosen->ShowModal(pick().get());
        }
        return true;
    };
    // Goes on using the windows in every modal loop, and closes them in the end.
    const std::function<void()> step = [&] {
        if (!finished)
            InModalLoop(step);
        if (!finished && random() % 3 != 0)
            use();
        else if (MControl* innermost = GetSystem().GetInnermostModal())
            innermost->Close(MModalValue::Cancel);
    };
    InModalLoop(step);

    for (int round = 0; round < 500; ++round) {
        for (int i = 0; std::unique_ptr<MProbe> & each : windows) {
            each = std::make_unique<MProbe>(nullptr);
            each->GetTopLevel().Create({ .owner = &window, .position = { 100 * i++, 0 } });
            each->GetTopLevel().options.moveToScreenCenter = false;
            each->GetTopLevel().options.closeOnDeactivate = random() % 3 == 0;
            each->handler = sabotage;
        }
        mischiefLeft = 12;
        pick()->ShowModeless(&window);
        for (int click = 0; click < 8; ++click)
            use();
        mischiefLeft = 0;
        for (std::unique_ptr<MProbe>& each : windows)
            ASSERT_TRUE(each == nullptr || each->GetTopLevel().GetActiveDialog() == nullptr) << round;
        windows = {};
    }
    EXPECT_GT(loops, 100);

    // The last step gets its loop.
    finished = true;
    Sample().ShowModal(&window);
}

} // namespace
