/*
 * Opens, closes and destroys the equalizer's editor and checks what that leaves behind in the
 * stored state, in the reports to the host and in the analyzer. The tests share the fixture's
 * session, effect and plugin, and edit the model through Change, which settles the editor before
 * the next step. Where a second editor is needed, the fixture's own is closed first, so that Find
 * meets the controls of one editor.
 */
#include "editors/equalizer/EqualizerEditor.h"

#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "hosts/CreateEffect.h"
#include "plugin/MUserPreferences.h"
#include "tests/editors/equalizer/MEqualizerGraphTest.h"

using EqualizerContents = MEqualizerGraphTest;

TEST_F(EqualizerContents, AnOpenedEditorNeverChangesTheProject)
{
    // These edits stay in the fixture's session, which makes its saved state differ from a fresh
    // one when it is loaded below.
    Change([](MEqualizerBase& model) { model.bands[2].gain = 12; });
    Wheel(Find("GainOut"), 5);
    Click(Find("AutoListen"));
    Find("Bands").SetCollapsed(true);
    session.CloseEditor();

    MEditorSession fresh(*this);
    // Taken before the editor opens, so that anything written by opening it or by playing shows up
    // as a difference.
    const MString before = fresh.GetStateText();
    EXPECT_FALSE(fresh.OpenEditor().FindControl("Bands")->IsCollapsed());
    fresh.Play(100);
    EXPECT_EQ(fresh.GetStateText(), before);
    EXPECT_TRUE(fresh.recorded.empty());

    fresh.LoadState(session.SaveState());
    Wait(100);
    EXPECT_TRUE(fresh.GetEditor().FindControl("Bands")->IsCollapsed());
}

TEST_F(EqualizerContents, BandsThatWereStoredCollapsedHaveRoomToOpen)
{
    // The reference height has to be read while this editor is still open and expanded.
    const MSize expanded = Find("Bands").GetSize();
    session.CloseEditor();
    MEditorSession other(*this);
    // Set before the editor opens, so the panel starts collapsed instead of being collapsed from
    // its full height.
    other.effect.isBandsPanelCollapsed = true;
    other.OpenEditor();
    Find("Bands").SetCollapsed(false);
    Settle();
    EXPECT_FALSE(other.effect.isBandsPanelCollapsed);
    EXPECT_EQ(Find("Bands").GetSize().height, expanded.height);
    EXPECT_GT(Find<MGraphEditor>("Graph").GetGraphArea().height, 150);
}

TEST_F(EqualizerContents, InvertAndResetTellTheHostAndResetAsks)
{
    using Recorded = decltype(session.recorded);
    const int gain = session.FindParameter("Equalizer band 3 - Gain 3");
    Change([](MEqualizerBase& model) { model.bands[2].gain = 12; });
    // Clearing first makes the returned reports those of this one click.
    const auto click = [&](const char* command) {
        session.recorded.clear();
        for (const MCaptionButton* button : Find("Bands").GetOwnedObjects<MCaptionButton>())
            if (button->GetName() == command)
                Click(*button->GetShownButton());
        return session.recorded;
    };
    // Gain runs from -24 to 24 dB, so the host sees (gain + 24) / 48: 12 dB inverted is -12 dB,
    // and 12 / 48 = 0.25.
    EXPECT_EQ(click("Invert"), (Recorded{ { gain, 0.25 } }));
    // The answer is queued before the click, because the click does not return until the question
    // is closed.
    InModalLoop([&] { Click(Find("no")); });
    EXPECT_EQ(click("Reset"), Recorded());
    InModalLoop([&] { Click(Find("yes")); });
    EXPECT_EQ(click("Reset"), (Recorded{ { gain, 0.5 } }));

    MUserPreferences::SetConfirmationEnabled(false);
    Change([](MEqualizerBase& model) { model.bands[2].gain = 12; });
    EXPECT_EQ(click("Reset"), (Recorded{ { gain, 0.5 } })) << "without a question";
}

TEST_F(EqualizerContents, TheAnalyzerWorksOnlyForAnEditorThatIsShown)
{
    using enum MSpectralAnalyzer::Source;
    // With both settings the analyzer depends on the editor alone, so closing it must stop the
    // analysis.
    effect.analyzer.GetLiveSettings().Change([](MAnalyzerSettings& settings) {
        settings.isEnabled = true;
        settings.isEnabledWhenHidden = false;
    });
    Wait(100);
    EXPECT_EQ(effect.analyzer.GetSource(), Output);
    session.CloseEditor();
    EXPECT_EQ(effect.analyzer.GetSource(), None);
    effect.analyzer.GetLiveSettings().Change([](MAnalyzerSettings& settings) { settings.isEnabledWhenHidden = true; });
    EXPECT_EQ(effect.analyzer.GetSource(), Output);
    // Destroying the editor ends the analysis although it is still enabled for a hidden one.
    plugin.editor.Destroy();
    EXPECT_EQ(effect.analyzer.GetSource(), None);
}

TEST_F(EqualizerContents, TheBareEffectFillsAnyWindow)
{
    MWindow window;
    std::unique_ptr<MAudioEffectPlugin> bare = CreateEffect();
    EXPECT_THROW(bare->editor->CreateEditor(nullptr), MException);
    bare->editor->CreateEditor(static_cast<MControl*>(&window));
    Open(window);

    // Nobody has prepared it, and no frame runs the pass.
    dynamic_cast<ValtrixAudioEffectPlugin&>(*bare).bandAdapter.SetValue(
        2 * BandAutomationAdapter::parametersPerBand + 2, 0.75);
    // The index above skips two whole bands, so it sets the third band's gain, and 0.75 * 48 - 24
    // = 12 dB. Actualise stands in for the frame and brings that value to the graph.
    bare->editor->Actualise();
    Settle();
    const auto& shown = dynamic_cast<MGraphEditor&>(*window.FindControl("Graph"));
    const std::span pixels = shown.GetOwnedObjects<EqShapeGraph>().front()->GetPixels();
    EXPECT_NEAR(shown.GetTransform(equalizerRanges).ToValueY(pixels[pixels.size() / 2].y), 12, 0.1);

    // The window outlives the effect here, so the effect must take its controls out of it.
    bare.reset();
    EXPECT_TRUE(window.FindControl("Graph") == nullptr);
}
