#include "tests/editors/analyzer/MAnalyzerFixture.h"

#include "editors/analyzer/MAdvancedSettings.h"
#include "editors/presets/MPresetUI.h"
#include "gui/controls/MButton.h"
#include "gui/lists/MTabSet.h"
#include "gui/values/MControlValue.h"
#include "io/xml/MXMLDocument.h"
#include "tests/support/gui/MLiveWindowTest.h"
#include "tools/session/MMusic.h"

namespace {

using AnalyzerControls = MAnalyzerFixture;

TEST_F(AnalyzerControls, FillSwitchesTheAnalyzerOnButNeverOff)
{
    Click(Find("Analyzer"));
    for (const bool isFilled : { true, false }) {
        Click(Find("Fill"));
        EXPECT_TRUE(average.visible);
        EXPECT_EQ(average.look.fillsWithColorValues, isFilled);
    }
}

TEST_F(AnalyzerControls, ASpectrumIsPastedIntoAnotherAnalyzerAndStoredThere)
{
    EXPECT_NO_THROW(editor.PasteComparison()) << "nothing to paste is no error";
    PlaySine(0.5, 1000);
    Click(Find("Copy"));

    MSpectralAnalyzer other;
    MWindow otherWindow;
    MAnalyzerGraphEditor& otherEditor = otherWindow.AddClient<MAnalyzerGraphEditor>(other);
    otherEditor.CreateToolbar();
    Open(otherWindow);
    InModalLoop([&] {
        EXPECT_FALSE(Find("Comparison").FindControl("ShowPeaks")->IsEnabled());
        Click(Find("comparepaste"));
        EXPECT_TRUE(Find("Comparison").FindControl("ShowPeaks")->IsEnabled());
        Click(Find("okbutton"));
    });
    Click(Find("Settings"));
    ASSERT_TRUE(otherEditor.GetComparison().visible);

    MXMLElement stored("Analyzer");
    other.GetSettings().Store(MXMLDocument::Save(stored));
    Change([&](MAnalyzerSettings& settings) { settings.Store(MXMLDocument::Load(stored)); });
    window.GetTopLevel().ActualiseWindowTree();
    ASSERT_TRUE(editor.GetComparison().visible);
    EXPECT_NEAR(std::pow(10, editor.GetComparison().FindPeaks().at(0).logFrequency), 1000, 8);
}

// The same half second of music is shown before and after each control has been used.
TEST_F(AnalyzerControls, EveryControlOfTheSettingsChangesThePicture)
{
    const struct {
        const char* panel;
        const char* control;
    } cases[] = { { "", "enabled" }, { "", "freeze" }, { "", "normalize" }, { "", "Opacity" }, { "", "Averaging" },
        { "", "Smoothness" }, { "", "ViewType" }, { "", "SuperResolution" }, { "", "MaximizedSmoothing" },
        { "", "Slope" }, { "", "Deharmonize" }, { "", "Decay" }, { "", "Gain" }, { "", "Resolution" },
        { "", "TimeResolution" }, { "", "PeakDetection" }, { "", "PeakDetectionThreshold" }, { "", "ChannelMode" },
        { "", "Overlap" }, { "", "FFTSize" }, { "", "WindowType" }, { "Appearance", "Enable" },
        { "Average", "ShowPeaks" }, { "Average", "ShowColorValues" }, { "Average", "ShowColorValuesFill" },
        { "Average", "FillInterior" }, { "Average", "OverrideColor" }, { "Sonogram", "Opacity" },
        { "Prefilter", "Depth" } };

    MAnalyzerSettings start = *editor.settings;
    start.isNormalized = false;
    start.peakDetection = 0.2;
    start.prefilter.points.back().y = -20;
    const auto look = [&] {
        const MAnalyzerSettings wanted = *editor.settings;
        Change([](MAnalyzerSettings& settings) { settings = {}; });
        analyzer.CatchUp();
        editor.ResetAnalysis();
        Change([&](MAnalyzerSettings& settings) { settings = wanted; });
        Play(0.5, MMusic(rate));
        const MBitmap picture = TakePicture(editor.GetGraphArea().Moved(editor.GetScreenOrigin()));
        return std::vector(picture.GetPixels().begin(), picture.GetPixels().end());
    };
    start.isSonogramEnabled = true;
    editor.settings.Set(start);
    const std::vector<MColor> before = look();
    ASSERT_TRUE(look() == before) << "the picture differs by itself";

    for (const auto& [panel, name] : cases) {
        editor.settings.Set(start);
        InModalLoop([&, panel = panel, name = name] {
            MControl& settingsWindow = Find("AnalyzerSettings");
            MControl& control = *(*panel ? settingsWindow.FindControl(panel) : &settingsWindow)->FindControl(name);
            if (const auto* valued = dynamic_cast<MControlValue*>(&control))
                valued->GetValue()->SetNormalized(MString(name) == "FFTSize" ? 0
                        : MString(name) == "Overlap"                         ? 0
                                                                             : 0.95);
            else
                Click(control);
            Click(Find("okbutton"));
        });
        editor.ShowSettings(true);
        EXPECT_FALSE(look() == before) << name;
    }
}

TEST_F(AnalyzerControls, TheShortWindowLeavesOutWhatItsOwnerOffersElsewhere)
{
    MAnalyzerGraphEditor& plain
        = window.Add<MAnalyzerGraphEditor>(analyzer, MAnalyzerDisplayOptions{ .hasCopyAndPaste = false });
    const MAdvancedSettings settingsWindow(plain, false);
    for (const char* name : { "enabled", "Averaging", "Smoothness", "Comparison", "comparecopy" })
        EXPECT_EQ(settingsWindow.FindControl(name), nullptr) << name;
}

TEST_F(AnalyzerControls, APrefilterThatIsDrawnIsSeenAndComesBackFromBothKindsOfPreset)
{
    Change([](MAnalyzerSettings& settings) { settings.isNormalized = false; });
    PlaySine(0.5, 2000, 0.01);
    const double plain = GetShownLevel(average, 2000);
    const auto inSettings = [&](const std::function<void()>& step) {
        InModalLoop([&] {
            Find<MTabSet>("Header").SetSelected(1);
            Settle();
            step();
            Click(Find("okbutton"));
        });
        editor.ShowSettings(true);
        Settle();
    };
    const auto getPresets = [&](const char* owner) -> MPresetManager& {
        return Find(owner).GetOwnedObjects<MPresetUI>().at(0)->GetManager();
    };
    inSettings([&] {
        const MGraphEditor& curve = Find<MGraphEditor>("Prefiltering");
        const MGraphTransform transform = curve.GetTransform({ curve.axisX.range, curve.axisY.range });
        DoubleClick({ curve, transform.ToWholePixel({ std::log10(2000), -20 }) });
        for (const char* owner : { "AnalyzerSettings", "Curve" })
            getPresets(owner).AddPreset(getPresets(owner).library.Read(), "Dip");
    });
    EXPECT_NEAR(GetShownLevel(average, 2000), plain + 20, 0.5);

    for (const char* owner : { "AnalyzerSettings", "Curve" }) {
        Change([](MAnalyzerSettings& settings) { settings.prefilter = MAnalyzerSettings().prefilter; });
        EXPECT_NEAR(GetShownLevel(average, 2000), plain, 0.01);
        inSettings([&] { getPresets(owner).LoadPresetByIndex(0); });
        EXPECT_NEAR(GetShownLevel(average, 2000), plain + 20, 0.5) << owner;
    }
}

using AnalyzerInEditor = MEditorTest;

TEST_F(AnalyzerInEditor, TheSettingsStayOpenUnderThePresetWindowAndTheColorDialog)
{
    InModalLoop([&] {
        MControl& settingsWindow = Find("AnalyzerSettings");
        InModalLoop([&] { Press(MKey::Escape); });
        Click(*Find("Average").FindControl("Color"));
        const std::size_t windowCount = GetWindows().GetWindows().size();
        Wait(1000);
        Click(*settingsWindow.GetOwnedObjects<MPresetUI>().at(0)->GetPresetButton()->GetShownButton());
        EXPECT_EQ(GetWindows().GetWindows().size(), windowCount + 1);
        EXPECT_TRUE(settingsWindow.GetTopLevel().IsVisible());
        settingsWindow.Close(MModalValue::OK);
    });
    Click(*Find("Graph").FindControl("Settings"));
}

TEST_F(MLiveWindowTest, AnalyzerSettings)
{
    ExpectStaysLive([&] { Click(*Find("Graph").FindControl("Settings")); }, Kind::Modal);
}

} // namespace
