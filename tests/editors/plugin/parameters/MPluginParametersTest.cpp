#include "editors/plugin/parameters/MPluginParameters.h"

#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/values/MKnob.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"
#include "tools/session/MSampleEffect.h"

#include <gmock/gmock.h>

namespace {

class ParameterPanel : public MWindowTest {
protected:
    using enum MSampleEffect::Index;

    ParameterPanel()
        : MWindowTest(LoadBuiltInStyle())
    {
        MCaptionPanel::Install(GetWindows());
    }

    void Build(MEditorMode mode = MEditorMode::Sliders)
    {
        window.GetTopLevel().options.editorMode = mode;
        panel.BuildContainer(nullptr);
        panel.BuildContainer(&effect);
        Open(window);
    }

    void RunPass() { window.GetTopLevel().ActualiseWindowTree(); }

    MControl& FindCaptionButton(int group, const MString& name)
    {
        for (MCaptionButton* button : Find(Format("Group{0}", group)).GetOwnedObjects<MCaptionButton>())
            if (button->GetName() == name)
                return *button->GetShownButton();
        throw MException("No such button.");
    }

    const MTestUserData user;
    MSampleEffect effect;
    MWindow window;
    MPluginParameters& panel = window.AddClient<MPluginParameters>("panel", MPluginParameters::Setup{});
};

} // namespace

TEST_F(ParameterPanel, ChoosesControlsByModeAndRecord)
{
    for (const auto& [mode, type] : { std::pair(MEditorMode::Sliders, &typeid(MTracker)),
             { MEditorMode::Knobs, &typeid(MKnob) }, { MEditorMode::Buttons, &typeid(MValueButton) } }) {
        Build(mode);
        const MControl& level = Find("Level");
        EXPECT_EQ(typeid(level), *type);
        EXPECT_EQ(window.FindControl("LevelLabel") == nullptr, mode == MEditorMode::Knobs) << "a knob shows its name";
        EXPECT_NO_THROW(Find<MSwitcher>("Voices"));
        EXPECT_NO_THROW(Find<MSelector>("Shape"));
        EXPECT_EQ(window.FindControl("StereoLabel"), nullptr);
    }
    EXPECT_EQ(
        Find("Level").GetHelpText(), "How loud it is.<p><range>Range: -24.00 dB to +24.00 dB, default 0.00 dB</range>");
    EXPECT_EQ(Find("Cutoff").GetHelpText(), "") << "no range without help";
    EXPECT_EQ(Find<MControlValue>("Cutoff").GetValue()->GetNormalized(), effect.records[Cutoff].GetPosition());
    EXPECT_THAT(effect.changed, testing::IsEmpty());
}

TEST_F(ParameterPanel, StepsAreFinerWhereTheScaleIsLinear)
{
    Build();
    for (const auto& [index, name, step] : { std::tuple(Level, "Level", 0.002), { Cutoff, "Cutoff", 0.004 } }) {
        const double before = effect.records[index].GetPosition();
        Wheel(Find(name), 1);
        EXPECT_NEAR(effect.records[index].GetPosition() - before, step, 1e-9) << name;
    }
}

TEST_F(ParameterPanel, TellsTheEffectOfEveryKindOfChange)
{
    Build();
    Wheel(Find("Level"), 1);
    Click(Find("Stereo"));
    Click(FindCaptionButton(Echo, "Sync"));
    Click({ Find("Shape"), { 5, 5 } });
    Click({ Find("Title"), { 5, 5 } });
    Type("a");
    Click(Find("Button10"));
    Click(FindCaptionButton(Filter, "enable"));

    EXPECT_THAT(effect.changed, testing::ElementsAre(Level, Stereo, Sync, Shape, Title, Filter));
    EXPECT_THAT(effect.actions, testing::ElementsAre(Clear));
    EXPECT_GT(effect.records[Level].value, 0);
    EXPECT_TRUE(effect.records[Stereo].value && effect.records[Sync].value && !effect.records[Filter].value);
    EXPECT_EQ(effect.records[Shape].value, 0);
    EXPECT_EQ(effect.records[Title].text, "a");
    EXPECT_FALSE(Find("Cutoff").IsEnabled()) << "its group is off";
    Click(FindCaptionButton(Filter, "enable"));
    EXPECT_TRUE(Find("Cutoff").IsEnabled()) << "the switch has disabled itself";
}

TEST_F(ParameterPanel, FollowsTheRecords)
{
    Build();
    effect.records[Level].value = 6;
    effect.records[Time].appearance.enabled = false;
    effect.records[Shape].value = 2;
    effect.records[Filter].value = 0;
    RunPass();
    EXPECT_EQ(Find<MControlValue>("Level").GetContent().GetText(), "+6.00 dB");
    EXPECT_EQ(Find<MSelector>("Shape").GetSelection(), 2);
    EXPECT_FALSE(Find("TimeLabel").IsEnabled() || Find("Slope").IsEnabled());
    EXPECT_TRUE(IsUpToDate(window));
    EXPECT_THAT(effect.changed, testing::IsEmpty());
}

TEST_F(ParameterPanel, MovesEachRecordOnce)
{
    static constexpr MSetting plainSwitch = { .kind = MSetting::Kind::Switch };
    struct Case {
        int moves[4];
        const char* order;
    };
    for (const Case& c :
        { Case{ { 0, 2, 0, 0 }, "ACDB" }, Case{ { 0, 0, 0, -5 }, "DABC" }, Case{ { 1, 1, 0, 0 }, "ABCD" } }) {
        panel.BuildContainer(nullptr);
        effect.description.parameters = std::span(effect.records).first(4);
        for (int index = 0; index < 4; ++index) {
            effect.records[index] = MPluginParameter(plainSwitch);
            effect.records[index].identifier = MString("ABCD").Mid(index, 1);
            effect.records[index].appearance.moves[0] = c.moves[index];
        }
        Build();
        MString order;
        for (const MControl* control : panel.GetUserPanel()->GetSubcontrols())
            order += control->GetName();
        EXPECT_EQ(order, c.order);
    }
}

TEST_F(ParameterPanel, PutsAMainGroupBesideTheOneBeforeAndCollapsesBoth)
{
    Build(MEditorMode::Knobs);
    MControl &filter = Find("Group2"), &echo = Find("Group6");
    EXPECT_EQ(filter.GetPosition().y, echo.GetPosition().y);
    EXPECT_TRUE(echo.options.collapsable && !filter.options.collapsable);
    echo.SetCollapsed(true);
    EXPECT_TRUE(filter.IsCollapsed());

    Build(MEditorMode::Sliders);
    EXPECT_GT(Find("Group6").GetPosition().y, Find("Group2").GetRectangleInParent().Bottom());
}

TEST_F(ParameterPanel, HasAWindowForAdvancedRecords)
{
    effect.records[Level].appearance.advancedEditor = true;
    Build();
    EXPECT_EQ(window.FindControl("Quality"), nullptr);
    Click(Find("AdvancedButton"));
    MControl& advanced = Find("Quality").GetWindow();
    EXPECT_EQ(advanced.GetCaption(), "Advanced settings");
    EXPECT_EQ(advanced.FindControl("AdvancedButton"), nullptr);
    EXPECT_EQ(advanced.FindControl("Cutoff"), nullptr);

    Wheel(*advanced.FindControl("Level"), 1);
    EXPECT_THAT(effect.changed, testing::ElementsAre(Level));
    EXPECT_EQ(dynamic_cast<MControlValue&>(*window.FindControl("Level")).GetContent().GetText(), "+0.10 dB");

    panel.BuildContainer(nullptr);
    EXPECT_THROW(Find("Quality"), MException);
}

TEST_F(ParameterPanel, KeepsPresetsOfAGroup)
{
    Build();
    MPresetManager& presets = effect.filterPresets.presets;
    effect.records[Cutoff].value = 440;
    ASSERT_TRUE(presets.AddPreset(presets.library.Read(), "Low"));
    effect.records[Cutoff].value = 5000;
    effect.records[Time].value = 1;

    Click(FindCaptionButton(Filter, "presetbutton"), { .control = true });
    EXPECT_EQ(Find<MControlValue>("Cutoff").GetContent().GetText(), "440 Hz");
    EXPECT_EQ(effect.records[Time].value, 1) << "it belongs to the next group";
}

TEST_F(ParameterPanel, SplitsItsRoomAsTheEffectAsks)
{
    for (const bool hasTwoColumns : { false, true })
        for (const bool keepsRightNarrow : { false, true }) {
            SCOPED_TRACE(testing::PrintToString(std::pair(hasTwoColumns, keepsRightNarrow)));
            effect.description.panelLayout
                = { .splitsPanels = true, .keepsRightNarrow = keepsRightNarrow, .hasTwoColumns = hasTwoColumns };
            Build();
            for (MControl* own : { panel.GetUserPanel(), panel.GetRightPanel() })
                own->layout.minimalClientSize = { 100, 50 };
            window.GetTopLevel().ForgetMinimalSize();

            const MRect standard = Find("standard").GetRectangleInWindow();
            EXPECT_TRUE(standard.Contains(Find("Title").GetRectangleInWindow()));
            EXPECT_GT(Find("user").GetRectangleInWindow().top, standard.Bottom());
            EXPECT_GT(Find("right").GetRectangleInWindow().left, standard.Right());
            EXPECT_GE(Find("right").GetSize().width, 100);
        }
}
