#include "gui/controls/MStatic.h"
#include "gui/values/CreateTracker.h"
#include "gui/values/MArrowSlider.h"
#include "gui/values/MKnob.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "io/xml/MXMLElement.h"
#include "tests/gui/values/MValueControlTest.h"
#include "values/descriptions/TextCallbacks.h"

namespace {

struct Gate {
    float hold = 0.5;
    MEditorMode mode = MEditorMode::Sliders;
};

constinit const MSettingOf<Gate> hold(MField<&Gate::hold>(),
    { .storedName = "Gate.Hold",
        .label = "Hold",
        .range = { 0, 2, MScale::Square },
        .defaultValue = 0.125,
        .text = &MillisecondsTextCallback,
        .help = "Keeps it open." });
constinit const MSettingOf<Gate> mode(MField<&Gate::mode>(), { .storedName = "Mode", .label = "Mode" });

using ValueBinding = MValueControlTest;

TEST_F(ValueBinding, SettingSuppliesEverything)
{
    for (const MEditorMode editorMode : { MEditorMode::Sliders, MEditorMode::Knobs, MEditorMode::Buttons }) {
        Gate gate;
        MWindow form;
        MControlValue& control = CreateSettingControl(form, editorMode, std::make_unique<MValueSetting>(hold, gate));
        MControlValue& choice = CreateSettingControl(form, editorMode, std::make_unique<MValueSetting>(mode, gate));
        Open(form);
        EXPECT_EQ(Shown(control), hold.GetText(0.5));
        EXPECT_EQ(control.GetLook().range.end, 0.5);
        EXPECT_EQ(control.GetHelpText(), "Keeps it open.");
        EXPECT_EQ(Find<MStatic>("ModeLabel").GetContent().GetText(), "Mode");
        EXPECT_GT(choice.GetPosition().y, control.GetPosition().y) << "a knob fills its row";

        RightClick(control);
        Wheel(choice, 5);
        EXPECT_EQ(gate.hold, 0.125);
        EXPECT_EQ(gate.mode, MEditorMode::Buttons);
    }
}

TEST_F(ValueBinding, ThereIsRoomForTheLongestItem)
{
    Gate gate;
    gate.mode = MEditorMode::Knobs;
    MValueButton& button = Show<MValueButton>(std::make_unique<MValueSetting>(mode, gate));
    const MSize atShortest = button.GetContentSize();
    gate.mode = MEditorMode::Buttons;
    EXPECT_EQ(button.GetContentSize(), atShortest);
}

TEST_F(ValueBinding, DescribedIntervalSurvivesInTheStateFile)
{
    MXMLElement description("tracker");
    for (const char* end : { "value", "MaxValue" })
        description.AddSubItem(end).SetAttribute("type", "percents");
    MXMLElement state("control");
    MTracker& saved = Show<MTracker>();
    saved.LoadFromXml(description);
    saved.SetNormalizedValue(0.75, MTracker::End::Upper);
    saved.SetNormalizedValue(0.25);
    EXPECT_TRUE(saved.SaveState(state));

    MTracker& loaded = Show<MTracker>();
    loaded.LoadFromXml(description);
    loaded.LoadState(state);
    EXPECT_EQ(loaded.GetLook().range.start, 0.25);
    EXPECT_EQ(loaded.GetLook().range.end, 0.75);
    EXPECT_EQ(notified->Count(), 1) << "its owner hears of it at once";
}

TEST_F(ValueBinding, HelpOffersTypingOnlyWhereItIsPossible)
{
    const auto countHints = [](MControlValue& control) {
        MXMLElement with("help"), without("help");
        control.WriteHelp(with);
        control.textEntryEnabled = false;
        control.WriteHelp(without);
        return std::pair(with.GetSubItemCount(), without.GetSubItemCount());
    };
    EXPECT_EQ(countHints(Show<MTracker>(number)), std::pair(6, 5));
    EXPECT_EQ(countHints(Show<MTracker>(number, upper)), std::pair(7, 5));
    EXPECT_EQ(countHints(Show<MKnob>(number)), std::pair(6, 5));
    EXPECT_EQ(countHints(Show<MValueButton>(number)), std::pair(6, 5));
    EXPECT_EQ(countHints(Show<MArrowSlider>(number)), std::pair(6, 5));
    EXPECT_EQ(countHints(Show<MSwitcher>(number)), std::pair(2, 2));
}

} // namespace
