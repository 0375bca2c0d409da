#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MRepeaterButton.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

struct Button : MWindowTest {
    template <typename Control = MButton>
    Control& Add(const char* name)
    {
        return row.Add<Control>(name, MString(name));
    }

    static MXMLElement MakeState(const char* name, const char* value)
    {
        MXMLElement state;
        state.SetAttribute(name, value);
        return state;
    }

    MWindow window;
    MLayout& row = window.AddLayout<MLayoutTop>();
};
using CheckBox = Button;

TEST_F(Button, IsPressedOnceByEachClickThatEndsOnIt)
{
    MButton& button = Add("go");
    MEventSpy clicks(button.onClick);
    Open(window);

    Click(button);
    EXPECT_EQ(clicks.Count(), 1);
    DoubleClick(button);
    EXPECT_EQ(clicks.Count(), 3);
    Drag(button, { 0, 200 });
    RightClick(button);
    EXPECT_EQ(clicks.Count(), 3);
    EXPECT_FALSE(button.GetDrawState().clicked);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(Button, EnterPressesOnlyWhereItWentDown)
{
    MButton& first = Add("first");
    MButton& second = Add("second");
    MEventSpy firstClicks(first.onClick), secondClicks(second.onClick);
    Open(window);

    first.SetFocus();
    KeyDown(MKey::Enter);
    EXPECT_TRUE(first.GetDrawState().clicked && first.GetDrawState().momentary) << "held down, not switched on";
    second.SetFocus();
    KeyUp(MKey::Enter);
    EXPECT_FALSE(first.GetDrawState().clicked);
    EXPECT_EQ(firstClicks.Count() + secondClicks.Count(), 0);

    Press(MKey::Enter);
    EXPECT_EQ(secondClicks.Count(), 1);
}

TEST_F(Button, DialogButtonsEndTheDialog)
{
    MControl& field = row.Add<MControl>("field");
    field.layout.minimalClientSize = { 50, 20 };
    AddDialogButtons(window);
    MEventSpy clicks(window.FindControl("buttonok")->onClick);

    InModalLoop([&] {
        KeyUp(MKey::Enter); // of the key that opened it
        EXPECT_TRUE(window.GetTopLevel().IsModalLoopRunning());
        field.SetFocus();
        Press(MKey::Enter);
    });
    EXPECT_EQ(window.ShowModal(nullptr), MModalValue::OK);
    EXPECT_EQ(clicks.Count(), 1);

    InModalLoop([&] { Click(Find("buttoncancel")); });
    EXPECT_EQ(window.ShowModal(nullptr), MModalValue::Cancel);
}

TEST_F(Button, MayDestroyItsWindow)
{
    auto dialog = std::make_unique<MWindow>();
    MButton& close = dialog->AddClient<MButton>("close", MButton::Kind::Close);
    MEventSpy closing(dialog->onClose, [&] { dialog.reset(); });
    Open(*dialog);
    Click(close);
    EXPECT_EQ(dialog, nullptr);
}

TEST_F(Button, ClosesTheWindowThatItHasOpenedWithoutOpeningItAgain)
{
    MWindow popup("", { .closeOnDeactivate = true });
    MButton& opener = Add("open");
    MButton& other = Add("other");
    On(opener, opener.onClick, [&] { popup.ShowModeless(&window); });
    MEventSpy otherClicks(other.onClick);
    Open(window);
    window.GetTopLevel().SetPosition({});
    for (const bool opens : { true, false, true }) {
        Click(opener);
        EXPECT_EQ(popup.GetTopLevel().IsVisible(), opens);
    }
    Click(other);
    EXPECT_FALSE(popup.GetTopLevel().IsVisible());
    EXPECT_EQ(otherClicks.Count(), 1);
}

TEST_F(Button, ASwitchChangesItsFieldBeforeItTells)
{
    bool bypassed = false;
    MButton& button = Add("off");
    button.SetSwitchedVariable(&bypassed);
    button.SetSwitchedContent(MContentData::FromText("on"));
    std::string heard;
    MEventSpy changes(button.onNotify, [&] { heard += bypassed ? "on " : "off "; });
    MEventSpy clicks(button.onClick, [&] { heard += "click "; });
    Open(window);

    Click(button);
    EXPECT_EQ(button.GetContent().GetText(), "on");
    Click(button);
    EXPECT_EQ(heard, "on click off click ");
}

TEST_F(Button, AGroupHasOneChoice)
{
    int choice = 0;
    const std::vector buttons = { &Add("a"), &Add("b"), &Add("c") };
    MButton::MakeGroup(buttons, choice);
    buttons[2]->unswitchable = true;
    Open(window);

    for (const auto& [pressed, result] : { std::pair(1, 1), { 1, 1 }, { 2, 2 }, { 2, -1 } }) {
        buttons[pressed]->Press();
        EXPECT_EQ(choice, result);
        EXPECT_TRUE(IsUpToDate(window));
    }

    choice = 2;
    buttons[2]->LoadState(MakeState("switched", "1"));
    EXPECT_EQ(choice, 2) << "loading selects, and never toggles";
}

TEST_F(Button, ARepeaterSpeedsUpUntilItIsLetGoOrDisabled)
{
    MButton& button = Add<MRepeaterButton>("more");
    std::vector<int> times;
    const int start = GetSystem().GetMilliseconds();
    MEventSpy clicks(button.onClick, [&] { times.push_back(GetSystem().GetMilliseconds() - start); });
    Open(window);

    MouseDown(button);
    Wait(3000);
    MouseUp();
    const int count = clicks.Count();
    Wait(1000);
    ASSERT_EQ(clicks.Count(), count);
    EXPECT_EQ(std::vector(times.begin(), times.begin() + 4), (std::vector{ 0, 200, 380, 542 }));
    EXPECT_EQ(times[count - 1] - times[count - 2], 40);

    MouseDown(button);
    button.SetEnabled(false);
    Wait(1000);
    EXPECT_EQ(clicks.Count(), count + 1);
}

TEST_F(CheckBox, ChangesAsTheButtonGoesDown)
{
    bool linear = false;
    MCheckBox& box = row.Add<MCheckBox>("linear", MString("Linear"), &linear);
    MEventSpy changes(box.onNotify);
    Open(window);

    MouseDown(box);
    EXPECT_TRUE(linear);
    MouseUp();
    Press(MKey::Enter);
    EXPECT_FALSE(linear);

    box.threeState = true;
    for (const MCheckBoxState state : { MCheckBoxState::On, MCheckBoxState::Grayed, MCheckBoxState::Off }) {
        Click(box);
        EXPECT_EQ(box.GetState(), state);
    }
    EXPECT_EQ(changes.Count(), 5);
}

TEST_F(CheckBox, OfAGroupExactlyOneStaysOn)
{
    const std::vector boxes = { &Add<MCheckBox>("a"), &Add<MCheckBox>("b"), &Add<MCheckBox>("c") };
    MCheckBox::MakeGroup(boxes);
    Open(window);
    delete boxes[2];

    for (const int clicked : { 0, 1, 1 }) {
        Click(*boxes[clicked]);
        EXPECT_EQ(boxes[0]->GetSelectedInGroup(), boxes[clicked]);
        EXPECT_FALSE(boxes[1 - clicked]->IsChecked());
    }
}

TEST_F(CheckBox, LoadsOnlyStatesThatExist)
{
    MCheckBox& box = row.Add<MCheckBox>("box", MString("Box"), true);
    box.LoadState(MakeState("check", "7"));
    EXPECT_EQ(box.GetState(), MCheckBoxState::Grayed);
    box.LoadState(MakeState("check", "-1"));
    EXPECT_EQ(box.GetState(), MCheckBoxState::Off);
    box.LoadState(MXMLElement());
    EXPECT_EQ(box.GetState(), MCheckBoxState::On) << "its default";
}

} // namespace
