#include "editors/plugin/midi/ControllerEditor.h"

#include "gui/values/MControlValue.h"
#include "tests/editors/plugin/MMultiParameterTest.h"
#include "tests/support/gui/MLiveWindowTest.h"

namespace {

struct MIDISettings : MMultiParameterTest {
    void Send(const MMIDIMessage& message)
    {
        plugin.ProcessMIDIEvent(0, message);
        Wait(100);
    }
    void OpenWindow()
    {
        ShowControllerEditor(session.GetEditor(), plugin);
        Settle();
    }
};

} // namespace

TEST_F(MIDISettings, AnAttachedControllerLearnsUntilTheWindowIsClosed)
{
    ChooseFromLearnMenu(1, 2); // "Attach MIDI controller"
    Click(Find("MultiParameter3"));
    Send({ 0xB2, 7, 64 });
    EXPECT_EQ(TextOf(In<MControl>("Controllers", "Controller")), "7 - Main volume")
        << "a click elsewhere has closed it";
    Click(Find("okbutton"));

    Send({ 0xB2, 10, 0 });
    EXPECT_EQ(Read(1).value, 0.5);
    Send({ 0xB2, 7, 127 });
    EXPECT_EQ(TextOf(In<MControl>("MultiParameter1", "value")), "100.0%");
}

TEST_F(MIDISettings, NotesAndThePresetSwitchLearnToo)
{
    OpenWindow();
    auto& list = Find<MListControl>("NoteControllers");
    EXPECT_FALSE(list.IsEnabled());
    Click(CaptionButton(Find("Notes"), "NoteControllersEnabled"));
    Click({ list, list.GetItemCheckRectangle(2).Center() });
    EXPECT_EQ(list.GetCurrent(), 2) << "the parameter that is chosen next is meant for the row that was ticked";
    for (const int row : { 1, 2 }) {
        Click(RowOf(list, row));
        Click(CaptionButton(In<MControl>("Notes", "MIDI"), "Learn"));
    }
    Send({ 0x94, 72, 100 });
    const auto notes = plugin.control.GetSettings().noteControllers;
    EXPECT_TRUE(notes[2].isEnabled && !notes[1].isEnabled);
    EXPECT_EQ(std::tuple(notes[0].note, notes[1].note, notes[2].note, notes[2].channel), std::tuple(48, 72, 72, 5));

    Click(CaptionButton(Find("PresetSwitchTrigger"), "Learn"));
    Send({ 0xE0, 0, 64 });
    EXPECT_EQ(TextOf(In<MControl>("PresetSwitchTrigger", "Controller")), "Pitch-bend");
    EXPECT_TRUE(IsUpToDate(Find("MIDISettings")));

    session.CloseEditor();
    session.OpenEditor();
    Send({ 0x90, 60, 100 });
    EXPECT_EQ(plugin.control.GetSettings().noteControllers[2].note, 72) << "learning has outlived the editor";
}

TEST_F(MIDISettings, ARowThatHasLearnedIsDoneWhenTheUserGoesOn)
{
    OpenWindow();
    Click(CaptionButton(Find("Controllers"), "ControllersEnabled"));
    auto& list = Find<MListControl>("ControllerList");
    const auto learn = [&] { Click(CaptionButton(In<MControl>("Controllers", "MIDI"), "Learn")); };
    const auto isLearning = [&] { return bool(plugin.control.GetMIDI().isLearning); };
    for (const std::uint8_t row : { 0, 1 }) {
        Click({ list, list.GetItemCheckRectangle(row).Center() });
        EXPECT_FALSE(isLearning()) << "knobs are dead though no Learn is lit";
        learn();
        for (const std::uint8_t wrongAndRight : { 30, 20 })
            Send({ 0xB0, std::uint8_t(wrongAndRight + row), 64 });
    }
    Click(CaptionButton(Find("PresetSwitchTrigger"), "Learn"));
    Send({ 0xB0, 64, 127 });

    Click(RowOf(list, 2));
    learn();
    Click(RowOf(list, 3));
    EXPECT_TRUE(isLearning()) << "the next row may learn together with this one";
    Send({ 0xB0, 22, 64 });
    EXPECT_FALSE(isLearning());

    const auto controllers = plugin.control.GetSettings().controllers;
    std::vector<int> sources;
    for (const MController& controller : std::span(controllers).first(4))
        sources.push_back(controller.source);
    EXPECT_EQ(sources, (std::vector{ 20, 21, 22, MController().source }));
}

TEST_F(MIDISettings, WhatIsLearnedDoesNothingElse)
{
    const MParameterTarget gain = Target("Output gain");
    plugin.control.Change([&](MControlSettings& settings) {
        settings.noteControllers[0].isEnabled = true;
        settings.noteControllers[0].target = gain;
    });
    MMIDIControl& midi = plugin.control.GetMIDI();
    midi.setup.noteControllersEnabled = true;
    int steps = 0;
    midi.stepPresets = [&](int count) { steps += count; };
    const auto play = [&] {
        Send({ 0x90, 60, 100 });
        for (const std::uint8_t value : { 0, 127, 64, 127 })
            Send({ 0xB0, 64, value });
        return std::tuple(steps, Read(1).value, plugin.GetParameter(gain.index) != 0.5);
    };

    ChooseFromLearnMenu(1, 2); // "Attach MIDI controller"
    for (const char* button : { "Enabled", "Learn" })
        Click(CaptionButton(Find("PresetSwitchTrigger"), button));
    EXPECT_EQ(play(), std::tuple(0, 0.5, false));
    Click(Find("okbutton"));
    Send({ 0xB0, 64, 0 });
    EXPECT_EQ(steps, 0) << "the pedal was held until now";
    EXPECT_EQ(play(), std::tuple(2, 1.0, true)) << "what it has learned";
}

TEST_F(MIDISettings, ShowAPresetAtOnce)
{
    plugin.control.AttachControllerToParameter(Target("Output gain"));
    MXMLElement preset("preset");
    plugin.control.StoreControllers(MXMLDocument::Save(preset));
    MPresetLibrary library(MPresetKind::Controllers("Valtrix").typeName);
    library.Add(library.Read(), preset);
    plugin.control.Change([](MControlSettings& settings) { settings = {}; });

    OpenWindow();
    Click(CaptionButton(Find("MIDISettings"), "presetnext"));
    EXPECT_EQ(TextOf(In<MControl>("Controllers", "Parameter")), "Output gain");
    EXPECT_EQ(TextOf(In<MControl>("Controllers", "MaxValue")), "+24.00 dB");
    EXPECT_TRUE(IsUpToDate(Find("MIDISettings")));
}

TEST_F(MLiveWindowTest, ControllerEditor)
{
    ExpectStaysLive([&] { ShowControllerEditor(session.GetEditor(), plugin); });
}
