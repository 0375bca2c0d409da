#include "editors/plugin/MBottomBar.h"

#include "gui/controls/MCaptionButton.h"
#include "gui/text/MContentData.h"
#include "gui/values/MSelector.h"
#include "gui/window/MControlContent.h"
#include "plugin/MModule.h"
#include "tests/support/gui/MEditorTest.h"
#include "tools/session/ShellGestures.h"

#include <numbers>

namespace {

class Shell : public MEditorTest {
protected:
    void ClickCell(const char* selectorName, int index)
    {
        const auto& selector = Find<MSelector>(selectorName);
        Click({ selector, selector.GetCellRectangle(index).Position() + MPoint{ 5, 5 } });
    }

    // The host has heard the present value of each parameter.
    testing::AssertionResult HostKnowsAllValues()
    {
        std::map<int, double> known;
        for (const auto& [index, value] : std::exchange(session.recorded, {}))
            known[index] = value;
        for (int index = 0; index < plugin.GetParameterCount(); ++index)
            if (!known.contains(index) || known[index] != plugin.GetParameter(index))
                return testing::AssertionFailure() << "not parameter " << index;
        return testing::AssertionSuccess();
    }

    // Dry/wet is 0, 1, 0.5, 0.25 and 0.75 in A to E, and A is the current one.
    void FillCorners()
    {
        for (const auto& [snapshot, value] : { std::pair(4, 0.75), { 3, 0.25 }, { 2, 0.5 }, { 1, 1.0 }, { 0, 0.0 } }) {
            plugin.OnChangePreset(snapshot);
            plugin.SetParameter(dryWet, value);
        }
        session.Play(100);
        session.recorded.clear();
    }

    const int dryWet = session.FindParameter("Dry/wet");
};

} // namespace

TEST_F(Shell, ABGoesToBAndThenBetweenTheLastTwoSnapshots)
{
    plugin.SetParameter(dryWet, 0.25);
    for (const int expected : { 1, 0 }) {
        Click(Find("AH"));
        EXPECT_EQ(Find<MSelector>("presets").GetSelection(), expected);
        EXPECT_EQ(plugin.GetParameter(dryWet), expected == 0 ? 0.25 : 1);
        EXPECT_TRUE(HostKnowsAllValues());
    }
    ClickCell("presets", 5);
    EXPECT_TRUE(HostKnowsAllValues());
    Click(Find("AH"));
    EXPECT_EQ(plugin.GetCurrentSnapshot(), 0);

    plugin.OnChangePreset(1);
    MEditorSession reopened(*this);
    reopened.LoadState(session.SaveState());
    EXPECT_EQ(reopened.plugin.GetPreviousSnapshot(), 0) << "in a project that was saved on B, the button is dead";
}

TEST_F(Shell, SettingsTravelThroughTheClipboardWithoutTheProcessing)
{
    plugin.SetParameter(dryWet, 0.25);
    const MString before = session.GetStateText();
    MXMLElement noSettings("a");
    noSettings.SetAttribute("b", "1");
    for (const char* format : { "Another", "MAudioPluginSettings" }) {
        GetWindows().GetClipboard().SetDocument(format, noSettings);
        Click(*Find("container").FindControl("paste"));
        EXPECT_EQ(session.GetStateText(), before) << format;
    }

    Click(*Find("container").FindControl("copy"));
    ClickCell("presets", 2);
    Wheel(Find("upsampling"), 9);
    Click(Find("AGC"));
    ChooseFromTitleMenu(*this, "ChannelMode", 3);
    session.recorded.clear();
    Click(*Find("container").FindControl("paste"));

    EXPECT_EQ(plugin.GetParameter(dryWet), 0.25);
    EXPECT_TRUE(HostKnowsAllValues());
    EXPECT_EQ(plugin.GetCurrentSnapshot(), 2);
    EXPECT_EQ(plugin.settings.upsamplingFactor, 4);
    EXPECT_TRUE(plugin.settings.autoGain);
    EXPECT_EQ(plugin.settings.channelMode, MChannelMode::Mid);
    EXPECT_EQ(plugin.GetChannelLayout().effectChannels, 1) << "processing has not been prepared anew";
}

TEST_F(Shell, TitleShowsTheChannelModeOfALoadedProject)
{
    MEditorSession other(*this);
    other.plugin.ChangeProcessing([](MProcessingSettings& edited) { edited.channelMode = MChannelMode::MidSide; });
    session.LoadState(other.SaveState());
    Wait(100);
    const auto buttons = session.GetEditor().GetOwnedObjects<MCaptionButton>();
    EXPECT_EQ(buttons.at(5)->GetContent().GetText(), "M+S");

    ChooseFromTitleMenu(*this, "ChannelMode", 7);
    EXPECT_EQ(plugin.settings.channelMode, MChannelMode::MidSide) << "surround has not been activated";
}

TEST_F(Shell, HelpTextsAreBuiltInAndWellFormed)
{
    for (const char* name : { "Valtrix", "FChannelMode", "FPluginSettings", "FUpsampling", "FAGC", "FAHPresets",
             "FAHMorphing", "FPresets", "FActivePresets", "FMultiParameter" }) {
        const MString text = MModule::LoadDocumentation(name);
        EXPECT_FALSE(text.IsEmpty()) << name;
        EXPECT_NO_THROW(MContentData::FromStml(text)) << name;
    }
}

TEST_F(Shell, MorphingBlendsTheCornersAndCancelRestores)
{
    FillCorners();
    const int trigger = session.FindParameter("Preset trigger - next");
    plugin.SetParameter(trigger, 0.5);
    const MString before = session.GetStateText();
    const int changeCount = plugin.GetSettingsChangeCount();
    InModalLoop([&] {
        EXPECT_EQ(plugin.GetSettingsChangeCount(), changeCount) << "opening the pad was heard";
        const MControl& pad = Find("pad");
        ASSERT_EQ(pad.GetClientRect().Size(), (MSize{ 300, 300 }));
        const MPoint corner = pad.GetClientRect().Position();
        Click({ pad, corner + MPoint{ 150, 79 } });
        EXPECT_EQ(session.recorded, (std::vector{ std::pair(dryWet, 0.46875) }));

        // Grabbed beside its middle, the marker doesn't jump; beyond the pad it stays in the corner.
        MouseDown({ pad, corner + MPoint{ 155, 75 } });
        EXPECT_EQ(plugin.GetParameter(dryWet), 0.46875);
        MoveBy({ 200, -100 });
        MouseUp();
        EXPECT_EQ(session.recorded.back(), std::pair(dryWet, 1.0));
        Click(Find("cancelbutton"));
    });
    Click(Find("Morph"));
    EXPECT_EQ(session.GetStateText(), before);
    EXPECT_EQ(plugin.GetParameter(trigger), 0.5);
    EXPECT_TRUE(HostKnowsAllValues());
}

TEST_F(Shell, AMorphIsHeardWithoutClicks)
{
    plugin.OnChangePreset(1);
    effect.GetBand(2).Change([](BandPoint& band) { band.gain = 12; });
    effect.GetParameterValue(EffectParameters::OutputGain)->SetValue(-6);
    plugin.OnChangePreset(0);
    constexpr double step = 2 * std::numbers::pi * 632.4555 / MEditorSession::sampleRate; // where the band is
    session.input = [phase = 0.0]() mutable { return float(0.1 * std::sin(phase += step)); };
    session.Process(4800);

    std::vector<float> heard;
    InModalLoop([&] {
        const MControl& pad = Find("pad");
        MouseDown({ pad, pad.GetClientRect().Position() + MPoint{ 8, 8 } });
        for (int move = 0; move < 30; ++move) {
            MoveBy({ 20, 0 });
            std::ranges::copy(session.Process(500)[0], std::back_inserter(heard));
        }
        MouseUp();
        Press(MKey::Escape);
    });
    Click(Find("Morph"));

    EXPECT_NEAR(*std::max_element(heard.end() - 500, heard.end()), 0.2, 0.002);
    double roughest = 0; // a steady tone gives 0
    for (std::size_t i = 2; i < heard.size(); ++i)
        roughest = std::max(roughest, std::abs(heard[i] - 2 * std::cos(step) * heard[i - 1] + heard[i - 2]));
    EXPECT_LT(roughest, 0.0005);
}

TEST_F(Shell, AMorphThatIsKeptAsELeavesAAsItWas)
{
    struct Case {
        std::vector<int> programsOverPad, programsOverQuestion;
        int selected;
    };
    for (const Case& c :
        { Case{ {}, {}, 4 }, { { 1, 0 }, {}, 4 }, { {}, { 1, 0 }, 4 }, { {}, { 2 }, 2 }, { {}, { 4 }, 4 } }) {
        FillCorners();
        const auto change = [&](const std::vector<int>& programs) {
            for (const int program : programs)
                plugin.OnChangePreset(program);
        };
        InModalLoop([&] {
            Click(Find("pad"));
            change(c.programsOverPad);
            Click(Find("okbutton"));
        });
        InModalLoop([&] {
            change(c.programsOverQuestion);
            Click(Find("yes"));
        });
        Click(Find("Morph"));
        EXPECT_EQ(Find<MSelector>("presets").GetSelection(), c.selected);
        plugin.OnChangePreset(4);
        EXPECT_NEAR(plugin.GetParameter(dryWet), 0.4375, 0.005);
        ClickCell("presets", 0);
        EXPECT_EQ(plugin.GetParameter(dryWet), 0);
    }
}

TEST_F(Shell, AMorphIsKeptInTheSelectedSnapshotOnly)
{
    FillCorners();
    InModalLoop([&] {
        Click(Find("pad"));
        plugin.OnChangePreset(1);
        Click(Find("okbutton")); // without a question, since B hasn't changed
    });
    Click(Find("Morph"));
    EXPECT_EQ(plugin.GetParameter(dryWet), 1);
    plugin.OnChangePreset(0);
    EXPECT_EQ(plugin.GetParameter(dryWet), 0);
}

TEST_F(Shell, AMorphThatHasChangedNothingAsksNothing)
{
    InModalLoop([&] { Click(Find("okbutton")); });
    Click(Find("Morph"));
}

TEST_F(Shell, CancellingAMorphKeepsWhatTheHostHasLoadedSince)
{
    FillCorners();
    for (const std::vector<int>& programs : { std::vector{ 2 }, { 2, 1 }, { 2, 0 } }) {
        InModalLoop([&] {
            Click(Find("pad"));
            for (const int program : programs)
                plugin.OnChangePreset(program);
            Press(MKey::Escape);
        });
        Click(Find("Morph"));
        EXPECT_EQ(plugin.GetCurrentSnapshot(), programs.back());
        for (const auto& [snapshot, value] : { std::pair(2, 0.5), { 1, 1.0 }, { 0, 0.0 } }) {
            plugin.OnChangePreset(snapshot);
            EXPECT_EQ(plugin.GetParameter(dryWet), value) << "the blend has stayed in " << snapshot;
        }
    }

    InModalLoop([&] {
        MouseDown(Find("pad"));
        plugin.OnChangePreset(3);
        MoveBy({ 20, 20 });
        EXPECT_NE(plugin.GetParameter(dryWet), 0.25);
        Press(MKey::Escape);
        EXPECT_EQ(plugin.GetParameter(dryWet), 0.25) << "nor does taking back a drag restore older settings";
        MouseUp();
        Press(MKey::Escape);
    });
    Click(Find("Morph"));
    EXPECT_EQ(plugin.GetParameter(dryWet), 0.25);
}

TEST_F(Shell, PerformanceViewMetersGainReductionOnlyWhereThereIsAny)
{
    WriteActivePresets(session, { "Vocal" });
    session.CloseEditor();
    for (const bool reports : { false, true }) {
        MEditorSession performer(*this);
        performer.effect.description.reportsGainReduction = reports;
        EXPECT_EQ(performer.OpenEditor().FindControl("Meters")->FindControl("R") != nullptr, reports);
    }
}

TEST_F(Shell, PerformanceViewShowsAPictureOnlyWhereThereIsOne)
{
    WriteActivePresets(session, { "Vocal" });
    session.CloseEditor();
    MBitmap picture({ 120, 80 });
    picture.Fill(MColor::FromRGB(0xFF0000));
    for (const bool hasPicture : { false, true }) {
        MEditorSession performer(*this);
        performer.plugin.activePresetImage = hasPicture ? &picture : nullptr;
        performer.plugin.SetEditing(false);
        const MControl& image = *performer.OpenEditor().FindControl("ImageBg");
        ASSERT_EQ(image.IsShown(), hasPicture);
        if (hasPicture) {
            const MBitmap shown = TakePicture(image);
            EXPECT_GE(shown.GetWidth(), 120);
            EXPECT_GT(shown.At(shown.GetWidth() / 2, shown.GetHeight() / 2).red, 250);
        }
    }
}

TEST_F(Shell, PerformanceViewLoadsActivePresetsAndGivesWayToTheEditor)
{
    EXPECT_EQ(session.GetEditor().FindControl("ActivePresets"), nullptr);
    WriteActivePresets(session, { "Vocal", "<Bass", "Master" });
    session.CloseEditor();
    MEditorSession performer(*this);
    MControl& editor = performer.OpenEditor();
    const auto isPerforming = [&] {
        EXPECT_TRUE(Find("upsampling").IsShown());
        EXPECT_NE(editor.FindControl("Meters")->IsShown(), editor.FindControl("Graph")->IsShown());
        return editor.FindControl("Meters")->IsShown();
    };
    EXPECT_FALSE(isPerforming());
    const MXMLElement editing = performer.SaveState();

    ClickTitleButton(*this, "EditButton");
    performer.effect.GetParameterValue(EffectParameters::OutputGain)->SetValue(9);
    ClickCell("Selector", 0);
    EXPECT_EQ(performer.effect.GetParameterValue(EffectParameters::OutputGain)->GetValue(), 0)
        << "the first one is selected from the start, and can be loaded all the same";
    ClickCell("Selector", 2);
    EXPECT_TRUE(isPerforming());
    EXPECT_EQ(Find<MSelector>("Selector").GetSelection(), 2);
    EXPECT_EQ(performer.effect.GetParameterValue(EffectParameters::OutputGain)->GetValue(), 2);
    EXPECT_TRUE(IsUpToDate(editor));

    const auto& loudest = dynamic_cast<MControlContent&>(*editor.FindControl("Out")->FindControl("Content"));
    const MString silence = loudest.GetContent().GetText();
    performer.Play(200);
    EXPECT_NE(loudest.GetContent().GetText(), silence);
    ClickTitleButton(*this, "Panic");
    EXPECT_EQ(loudest.GetContent().GetText(), silence);

    performer.LoadState(editing);
    Wait(100);
    EXPECT_FALSE(isPerforming());
    EXPECT_EQ(Find<MSelector>("Selector").GetSelection(), 0);
    EXPECT_TRUE(IsUpToDate(editor));
}

TEST_F(Shell, ThePerformanceViewDoesNotEnlargeTheEditor)
{
    const MSize size = session.GetEditor().GetSize();
    WriteActivePresets(session, std::vector<MString>(50, "Vocal"));
    session.CloseEditor();
    MEditorSession performer(*this);
    MControl& editor = performer.OpenEditor();
    performer.plugin.LoadActivePreset(45);
    Wait(200);
    EXPECT_LE(editor.GetSize().height, size.height) << "many presets scroll";
    EXPECT_LE(editor.GetSize().width, size.width) << "\"No editor available\" wraps";
    ClickCell("Selector", 44);
    EXPECT_EQ(Find<MSelector>("Selector").GetSelection(), 44) << "the current one has come into view";
}

TEST_F(Shell, ThePluginMayBeRemovedUnderTheMorphingPad)
{
    InModalLoop([&] {
        Click(Find("pad"));
        session.RemovePlugin();
    });
    Click(Find("Morph"));
    EXPECT_TRUE(GetWindows().GetWindows().empty());
}
