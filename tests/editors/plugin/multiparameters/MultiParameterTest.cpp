#include "editors/plugin/multiparameters/MMultiParameterPanel.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/edits/MEdit.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MStringListBoxWithTree.h"
#include "gui/values/MRotator.h"
#include "gui/values/MTracker.h"
#include "tests/editors/plugin/MMultiParameterTest.h"
#include "tests/support/gui/MLiveWindowTest.h"

using MultiParameters = MMultiParameterTest;

TEST_F(MultiParameters, LearnTheWayOfAKnob)
{
    ChooseFromLearnMenu(0, 1); // "Clear & Learn"
    EXPECT_EQ(TextOf(Find("multiparam0")), "REC");
    for (const double position : { 0.375, 0.625, 0.55 }) {
        Find<MControlValue>("GainOut").SetNormalizedValue(position);
        Settle();
    }
    Click(Find("multiparam0"));
    EXPECT_EQ(TextOf(Find("multiparam0")), "Multiparameter 1");
    EXPECT_ANY_THROW(Find("MultiParameterEditor1")) << "the click that ends learning opens nothing";

    auto& slider = In<MTracker>("MultiParameter0", "value");
    slider.SetFocus();
    for (const auto& [key, text] : { std::pair(MKey::Home, "-6.00 dB"), { MKey::End, "+6.00 dB" } }) {
        Press(key);
        EXPECT_EQ(TextOf(Find("GainOut")), text);
    }
    EXPECT_EQ(session.recorded.back(), std::pair(session.FindParameter("MultiParameter 1"), 1.0));
    EXPECT_EQ(Read().links.size(), 1u);
}

TEST_F(MultiParameters, StopLearningWhenTheEditorCloses)
{
    ChooseFromLearnMenu(0, 1);
    for (const double position : { 0.375, 0.625 }) {
        Find<MControlValue>("GainOut").SetNormalizedValue(position);
        Settle();
    }
    session.CloseEditor();
    EXPECT_FALSE(Read().isLearning);
    EXPECT_EQ(Read().links[0].mapping.mode, MRangeMode::Interval) << "what was learned is kept";
}

TEST_F(MultiParameters, IgnoreSpaceInAWindowThatHasOnlyJustOpened)
{
    Click(Find("multiparam0"));
    const MMultiParameter before = Read();
    Press(MKey::Space); // meant for the host's transport
    EXPECT_EQ(Read().name, before.name);
    EXPECT_EQ(Read().links[0].isEnabled, before.links[0].isEnabled);
}

TEST_F(MultiParameters, AreSlidersOrButtons)
{
    Change([&](MMultiParameter& edited) {
        edited.InsertItem(0, Target("Output gain"), 0.5);
        edited.valueMode = MMultiParameterValueMode::ByFirstParameter;
        edited.defaultValue = 0.75;
    });
    auto& slider = In<MTracker>("MultiParameter0", "value");
    RightClick(slider);
    EXPECT_EQ(TextOf(slider), "+12.00 dB");

    Change([](MMultiParameter& edited) {
        edited.mode = MMultiParameterMode::Switch;
        edited.value = 0;
        edited.switchTime = 0.05;
    });
    auto& button = In<MButton>("MultiParameter0", "switch");
    EXPECT_FALSE(slider.IsVisible());
    Click(button);
    session.Play(100);
    EXPECT_TRUE(button.IsSwitched());
    EXPECT_EQ(TextOf(Find("GainOut")), "+24.00 dB");
    plugin.SetParameter(session.FindParameter("MultiParameter 1"), 0);
    session.Play(100);
    EXPECT_FALSE(button.IsSwitched());
    EXPECT_TRUE(IsUpToDate(session.GetEditor()));
}

TEST_F(MultiParameters, GetLinksInTheirWindow)
{
    Click(Find("multiparam0"));
    Click(Find("Name"));
    Type("Air <3");
    EXPECT_EQ(TextOf(Find("multiparam0")), "Air <3");
    Click(Find("enable1")); // the window stays while the user tries what it sets up

    for (const char* name : { "Input gain", "Equalizer band 2 - Gain 2" }) {
        InModalLoop([&] {
            Find<MStringListBoxWithTree>("entries").SetStringListSelection(session.FindParameter(name));
            Settle();
            auto& list = Find<MListControl>("list");
            DoubleClick(RowOf(list, list.GetCurrent()));
        });
        Click(Find("add"));
        EXPECT_EQ(TextOf(Find("Parameter")), name);
    }
    ASSERT_EQ(Read().links.size(), 2u) << "the first one takes the place of the unused link";

    Find<MControlValue>("Value").GetValue()->SetText("12 dB");
    Find<MControlValue>("Value").GetValue()->SetText("loud"); // no value, and no reason to take the target's
    EXPECT_EQ(Read().links[1].mapping.value, 0.75);
    EXPECT_EQ(session.recorded.back(), std::pair(session.FindParameter("Parameter 2 Value"), 0.75));
    EXPECT_TRUE(Find("Range").IsEnabled() && !Find("MaxValue").IsEnabled());
    Click(Find("UseFirstRange"));
    EXPECT_FALSE(Find("Range").IsEnabled() || Find("Value").IsEnabled());

    auto& list = Find<MListControl>("List");
    Click(RowOf(list, 0));
    EXPECT_EQ(TextOf(Find("Value")), "0.00 dB");
    EXPECT_FALSE(Find("UseFirstRange").IsEnabled());
    Click(Find("delete"));
    EXPECT_EQ(TextOf(Find("Value")), "+12.00 dB");
    InModalLoop([&] { Press(MKey::Enter); });
    Click(Find("delete"));
    EXPECT_EQ(Read().links[0].target, Target("Equalizer band 2 - Gain 2"));
    EXPECT_TRUE(IsUpToDate(Find("MultiParameterEditor1")));
}

TEST_F(MultiParameters, GetATargetAShapeAndInformation)
{
    Click(Find("multiparam0"));
    EXPECT_NO_THROW(MContentData::FromStml(Find("MultiParameterEditor1").GetHelpText()));
    EXPECT_FALSE(Find("MultiParameterEditor1").GetHelpText().IsEmpty()) << "the built-in help is missing";
    EXPECT_EQ(TextOf(Find("Parameter")), "None");
    InModalLoop([&] {
        Press(MKey::Enter); // nothing is chosen yet
        EXPECT_TRUE(Read().links[0].target.IsNone());
        Find<MStringListBoxWithTree>("entries").SetStringListSelection(0);
        Press(MKey::Enter);
    });
    Click(Find("Parameter"));
    EXPECT_TRUE(Read().links[0].isEnabled);

    auto& shape = Find<MEnvelopeEditorControl>("Shape");
    Click(CaptionButton(shape, "ShapeEnabled"));
    const MSize size = shape.graphEditor.GetSize();
    DoubleClick({ shape.graphEditor, { size.width / 2, size.height / 6 } });
    plugin.SetParameter(session.FindParameter("MultiParameter 1"), 0.5);
    EXPECT_GT(plugin.GetParameter(0), 0.7);

    Click(Find("Info"));
    Type("Wet");
    Click(*GetWindows().GetWindows().back()->FindControl("Ok"));
    EXPECT_EQ(Read().info, "Wet");
}

TEST_F(MultiParameters, WindowsFollowWhateverIsLoaded)
{
    const MXMLElement empty = session.SaveState();
    plugin.OnChangePreset(1);
    Change([&](MMultiParameter& edited) {
        edited.name = "Three";
        edited.mode = MMultiParameterMode::Banks;
        for (const char* name : { "Dry/wet", "Input gain", "Output gain" })
            edited.InsertItem(3, Target(name), 0.5);
    });
    const MXMLElement full = session.SaveState();
    Click(Find("multiparam0"));
    MControl& window = Find("MultiParameterEditor1");
    Click(CaptionButton(window, "copy"));

    struct Case {
        const char* what;
        std::function<void()> empty, fill;
    };
    for (const Case& c : {
             Case{ "a load", [&] { session.LoadState(empty); }, [&] { session.LoadState(full); } },
             Case{ "a snapshot", [&] { plugin.OnChangePreset(0); }, [&] { plugin.OnChangePreset(1); } },
             Case{ "reordering", [&] { plugin.control.ReorderMultiParameters(0, 3); },
                 [&] { plugin.control.ReorderMultiParameters(3, 0); } },
             Case{ "pasting", [&] { session.LoadState(empty); }, [&] { Click(CaptionButton(window, "paste")); } },
         }) {
        auto& list = Find<MListControl>("List");
        Click(RowOf(list, 2));
        c.empty();
        Wait(100);
        EXPECT_EQ(list.GetItemCount(), 1) << c.what;
        EXPECT_EQ(Find<MEdit>("Name").GetText(), "") << c.what;
        EXPECT_TRUE(Find("Normal").IsVisible() && IsUpToDate(window)) << c.what;
        c.fill();
        Wait(100);
        ASSERT_EQ(list.GetItemCount(), 3) << c.what;
        EXPECT_EQ(list.GetItem(2).GetContent(false).GetText(), "Output gain") << c.what;
        EXPECT_TRUE(Find("Bank").IsVisible() && IsUpToDate(window)) << c.what;
    }
}

TEST_F(MultiParameters, ShowAndArrangeTheirBanks)
{
    Change([&](MMultiParameter& edited) {
        edited.mode = MMultiParameterMode::Banks;
        edited.InsertItem(0, Target("Output gain"), 0.5);
    });
    Click(Find("multiparam0"));
    In<MControlValue>("1", "value").GetValue()->SetText("-12");
    In<MControlValue>("1", "value").GetValue()->SetText("");
    Click(In<MButton>("1", "Process"));
    ChooseFromMenu(2);
    EXPECT_EQ(TextOf(In<MControlValue>("3", "value")), "-12.00 dB");
    EXPECT_EQ(TextOf(Find("GainOut")), "-12.00 dB");

    Click(In<MButton>("3", "Random"));
    EXPECT_EQ(TextOf(In<MControlValue>("3", "value")), TextOf(Find("GainOut")));
    Find<MControlValue>("BankCount").SetNormalizedValue(1);
    Settle();
    EXPECT_NO_THROW(Find("32"));
    EXPECT_TRUE(IsUpToDate(Find("MultiParameterEditor1")));
}

TEST_F(MultiParameters, StopMatchingGainsWhenTheHostClosesTheEditor)
{
    Change([&](MMultiParameter& edited) {
        edited.mode = MMultiParameterMode::Banks;
        edited.InsertItem(0, Target("Output gain"), 0.5);
        edited.links[0].banks[0] = 0.25f;
    });
    const MString before = session.GetStateText();
    static MEditorSession* host;
    host = &session;
    const auto sleep = std::exchange(MPresetDialogWindows::sleep, [](int) { host->CloseEditor(); });
    Click(Find("multiparam0"));
    Click(Find("Auto-gain"));
    MPresetDialogWindows::sleep = sleep;
    EXPECT_FALSE(plugin.editor.IsOpen());
    EXPECT_EQ(session.GetStateText(), before);
}

TEST_F(MultiParameters, SurviveAPluginThatIsRemovedWhileAParameterIsChosen)
{
    Click(Find("multiparam0"));
    InModalLoop([&] { session.RemovePlugin(); });
    Click(Find("add"));
    EXPECT_ANY_THROW(Find("MultiParameterEditor1"));
}

TEST_F(MultiParameters, ThatHaveNamesMakeThePanelOfAnActivePreset)
{
    MWindow window({}, { .owner = &session.GetEditor(), .size = { 500, 400 } });
    window.AddClient<MMultiParameterPanel>("Named", plugin);
    Open(window);
    EXPECT_NO_THROW(Find("NoEditor"));

    plugin.control.Change([](MControlSettings& settings) {
        int index = 0;
        for (const char* name : { "warmth", "*Hidden", "Bite", "Air" })
            settings.multiParameters[index++].name = name;
    });
    Wait(100);
    const auto placeOf = [&](const char* name) { return Find(name).GetRectangleInWindow(); };
    EXPECT_ANY_THROW(Find("*Hidden"));
    EXPECT_LT(placeOf("Air").left, placeOf("Bite").left);
    EXPECT_GT(placeOf("warmth").top, placeOf("Bite").top);
    Drag(Find<MRotator>("Air"), { 0, -30 });
    EXPECT_GT(Read(3).value, 0.5);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(MLiveWindowTest, MultiParameterEditor)
{
    ExpectStaysLive([&] { Click(Find("multiparam0")); });
}
