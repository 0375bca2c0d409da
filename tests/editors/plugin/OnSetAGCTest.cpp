#include "editors/plugin/OnSetAGC.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "gui/controls/MButton.h"
#include "gui/window/Rules.h"
#include "tests/io/Support.h"
#include "tests/support/gui/MEditorTest.h"

#include <cmath>

namespace {

// The host plays a tone of 1 kHz while "Set" waits, and the output gain begins at -6 dB.
struct SetButton : MEditorTest {
    SetButton()
    {
        session.input = [n = 0]() mutable { return 0.25f * std::sin(static_cast<float>(n++ % 48) * 0.13089969f); };
        plugin.SetParameter(outputGain, 0.375);
        window.layout.minimalClientSize = { 100, 30 };
        On(set, set.onClick, [this] { OnSetAGC(session.GetEditor(), plugin); });
        present = this;
    }
    ~SetButton() override { MPresetDialogWindows::sleep = realSleep; }

    static void PassTime(int milliseconds)
    {
        if (present->isPlaying)
            present->session.Process(48 * milliseconds);
        if ((present->waited += milliseconds) == present->eventTime && present->event)
            present->event();
    }
    void ClickSet(MInputState modifiers = {})
    {
        waited = 0;
        Open(window);
        Wait(1000);
        Click(set, modifiers);
    }
    void Answer(const char* button)
    {
        InModalLoop([=, this] {
            Wait(200);
            Click(*Find("MessageDialog").FindControl(button));
        });
    }
    double GetDecibels() const { return plugin.GetParameter(outputGain) * 48 - 24; }

    static inline SetButton* present;
    void (*const realSleep)(int) = std::exchange(MPresetDialogWindows::sleep, PassTime);
    const int outputGain = session.FindParameter("Output gain");
    MWindow window;
    MButton& set = window.AddClient<MButton>("set");
    bool isPlaying = true;
    int waited = 0;
    int eventTime = 3000;
    std::function<void()> event;
};

} // namespace

TEST_F(SetButton, MatchesTheOutputGainOnlyToSound)
{
    isPlaying = false;
    Answer("ok");
    ClickSet({ .control = true, .shift = true });
    EXPECT_NEAR(GetDecibels(), -6, 0.001);

    isPlaying = true;
    ClickSet();
    EXPECT_NEAR(GetDecibels(), 0, 0.005);
    EXPECT_EQ(waited, 4000);
    EXPECT_FALSE(plugin.settings.autoGain);

    // A band raises the tone by 6 dB, and rings on in a pause at the end, which has noise of -106 dBFS.
    for (const auto& [name, position] : { std::pair{ "Enable", 1.0 }, { "Frequency", 0.5663 }, { "Gain", 0.625 } })
        plugin.SetParameter(session.FindParameter(MString("Equalizer band 1 - ") + name + " 1"), position);
    eventTime = 3500;
    event = [&] { session.input = [n = 0]() mutable { return n++ % 10 == 0 ? 1.6e-5f : 0.0f; }; };
    ClickSet();
    EXPECT_NEAR(GetDecibels(), -6, 0.1);
}

TEST_F(SetButton, LevelsPresetsUntilItIsCancelledAndGivesTheSettingsBack)
{
    for (const char* name : { "First", "Second" })
        plugin.presets.AddPreset(plugin.presets.library.Read(), name);
    plugin.SetParameter(outputGain, 0.25);
    const std::string before = Write(session.SaveState());

    Answer("yes");
    eventTime = 8000;
    event = [&] {
        Answer("yes");
        static_cast<MButton*>(Find("ProgressWindow").FindControl("cancel"))->Press();
    };
    ClickSet({ .control = true, .alt = true, .shift = true });
    EXPECT_EQ(waited, 8000);
    EXPECT_EQ(Write(session.SaveState()), before);
    for (const auto& [index, decibels] : { std::pair{ 0, 0.0 }, { 1, -6.0 } }) {
        plugin.presets.LoadPresetByIndex(index);
        EXPECT_NEAR(GetDecibels(), decibels, 0.005) << "the first is finished, the second left alone";
    }
}

TEST_F(SetButton, EndsWhenTheHostClosesTheEditorOrRemovesThePlugin)
{
    const MPreset stored = plugin.presets.AddPreset(plugin.presets.library.Read(), "First").value();
    Answer("yes");
    event = [&] { session.CloseEditor(); };
    ClickSet({ .control = true, .alt = true, .shift = true });
    EXPECT_EQ(waited, 3000);
    EXPECT_FALSE(plugin.settings.autoGain);
    EXPECT_TRUE(plugin.presets.library.Read().GetPresets().at(0) == stored);

    session.OpenEditor();
    event = [&] { session.RemovePlugin(); };
    ClickSet();
    EXPECT_EQ(waited, 3000);
}
