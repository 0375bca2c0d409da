#include "editors/plugin/MCustomEditor.h"

#include "gui/controls/MCaptionButton.h"
#include "gui/values/MKnob.h"
#include "gui/values/MTracker.h"
#include "plugin/MUserPreferences.h"
#include "tests/support/gui/MEditorTest.h"

using Frame = MEditorTest;

TEST_F(Frame, TellsTheHostOfEditsAndShowsItsAutomation)
{
    const int outputGain = session.FindParameter("Output gain");
    auto& knob = Find<MKnob>("GainOut");
    Drag({ knob, { 10, knob.GetSize().height / 2 } }, { 0, -20 });
    ASSERT_FALSE(session.recorded.empty());
    EXPECT_EQ(session.recorded.back(), std::pair(outputGain, plugin.GetParameter(outputGain)));
    EXPECT_GT(plugin.GetParameter(outputGain), 0.5);

    session.recorded.clear();
    plugin.SetParameter(outputGain, 0.75);
    session.Play(100);
    EXPECT_EQ(knob.GetContent().GetText(), "+12.00 dB");
    EXPECT_TRUE(session.recorded.empty()) << "automation has come back as an edit";
}

TEST_F(Frame, ParametersStayWhereTheyWereWhenNothingIsMeant)
{
    constexpr double before = 0.123456789;
    for (const auto& [id, name] : { std::pair("Dry/wet", "Depth"), { "Input gain", "Gain" },
             { "Output gain", "GainOut" }, { "Soft saturation", "SoftSaturation" } }) {
        const int parameter = session.FindParameter(id);
        plugin.SetParameter(parameter, before);
        const double exact = plugin.GetParameter(parameter);
        session.recorded.clear();
        auto& control = Find<MControlValue>(name);
        InModalLoop([&] { Press(MKey::Enter); });
        control.AskValue();
        EXPECT_TRUE(session.recorded.empty()) << id << ": the rounded text was confirmed";
        for (const int direction : { 1, 1, 1, -1, -1, -1 })
            Wheel(control, direction);
        EXPECT_FALSE(session.recorded.empty());
        EXPECT_EQ(plugin.GetParameter(parameter), exact) << id << ": as many steps back";
    }
}

TEST_F(Frame, RebuildsItselfInAnotherMode)
{
    MEditorWindow& editor = session.GetEditor();
    const std::size_t captionButtons = editor.GetOwnedObjects<MCaptionButton>().size();
    const MString before = session.GetStateText();
    MUserPreferences::SetEditorMode(MEditorMode::Sliders);
    MUserPreferences::SetDefaultSize(plugin.productName, { 1000, 300 });
    editor.RecreateEditor();
    Settle();

    EXPECT_NO_THROW(Find<MTracker>("GainOut"));
    EXPECT_EQ(editor.GetOwnedObjects<MCaptionButton>().size(), captionButtons);
    EXPECT_EQ(editor.GetSize(), (MSize{ 1000, editor.GetMinimalSize().height }));
    EXPECT_EQ(session.GetFrameSize(), editor.GetSize());
    EXPECT_TRUE(IsUpToDate(editor));
    EXPECT_EQ(session.GetStateText(), before);
}
