#include "editors/plugin/MPerformanceView.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/Translate.h"
#include "editors/plugin/multiparameters/MMultiParameterPanel.h"
#include "gui/controls/BindSwitch.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MColorBox.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MScroller.h"
#include "gui/graphs/MPeakMeter.h"
#include "gui/raster/MBitmap.h"
#include "gui/values/MSelector.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "plugin/MModule.h"

namespace {

constexpr int presetRowHeight = 28; // at 100 %
constexpr int maximalPresetsInView = 18;

// A click on the selected preset counts too: a new instance shows the first one as selected, and hasn't loaded it.
class ActivePresetSelector final : public MSelector {
public:
    using MSelector::MSelector;

private:
    bool OnEvent(const MSystemEvent& event) override
    {
        if (event.type == MSystemEvent::LeftDown && HitTest(FromWindow(event.position)) == GetSelection())
            PostNotify();
        return MSelector::OnEvent(event);
    }
};

constexpr const char* metersHelp
    = "<name>Meters panel</name> contains a powerful metering system for up to 8 surround channels. The meter always "
      "shows actual channels being processed, so in the channel mode Mid + Side it shows mid and side. Each of the "
      "meters contains a box with maximum value. Click on the box to reset the value. <p><value>In</value> shows an "
      "input peak meter. <p><value>Side</value> shows a peak meter of the side chain. <p><value>Out</value> shows an "
      "output peak meter. It is recommended to keep the output below 0dB. In the channel mode Mid + Side, left and "
      "right can be up to 6dB louder than the meters show.";

MContentData GetEditContent()
{
    return MContentData::FromTextAndImage(Translate("Edit"), MStdIcon::Process);
}

} // namespace

MControl* MPerformanceView::CreateSidePanel(MControl& editor, MAudioEffectPluginToAudioPluginAdapter& plugin)
{
    if (plugin.activePresets.GetCount() == 0)
        return nullptr;
    MLayout& pages = editor.AddLayout<MLayoutSwitch>();
    auto& view = pages.Add<MPerformanceView>("ActivePresets", plugin);
    auto& body = pages.Add<MPanel>("ActivePresetsEditor");
    ShowIf(view, [choice = view.choice] { return !choice->isEditing; });
    ShowIf(body, [choice = view.choice] { return choice->isEditing; });
    BindSwitch(
        AddCaptionButton(editor, "EditButton", GetEditContent()), view.choice.Part(&MActivePresets::Choice::isEditing))
        .SetHelpText(MModule::LoadDocumentation("FActivePresets"));
    return &body;
}

MPerformanceView::MPerformanceView(MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MPanel(parent, std::move(name))
    , plugin(plugin)
    , choice(plugin.GetLiveActivePreset())
{
    AddPresets();
    AddLayout<MLayoutOccupyBorder>(ScaleX(10));
    AddMeters();
    AddImage();
    AddClient<MMultiParameterPanel>("Editors", plugin);
}

void MPerformanceView::AddPresets()
{
    MLayout& column = AddLayout<MLayoutLeft>();
    MButton& edit
        = BindSwitch(column.Add<MButton>("Edit", GetEditContent()), choice.Part(&MActivePresets::Choice::isEditing));
    edit.layout.ratio.y = 0;
    edit.SetHelpText(MModule::LoadDocumentation("FActivePresets"));

    // A long list scrolls, or it would make the editor taller than the screen.
    const bool scrolls = plugin.activePresets.GetCount() > maximalPresetsInView;
    auto& scroller = column.Add<MScroller>("Scroller", MScroller::Bars{ .vertical = scrolls });
    auto& selector = scroller.GetContainer().AddLayout<MLayoutTop>().Add<ActivePresetSelector>("Selector");
    selector.axis = MAxis::Vertical;
    selector.showBackground = true;
    selector.SetFont(MStdFont::Bold);
    selector.layout.minimalClientSize = { 100, presetRowHeight * plugin.activePresets.GetCount() };
    for (int index = 0; index < plugin.activePresets.GetCount(); ++index)
        selector.AddItem(plugin.activePresets.GetName(index));
    // The selection follows the plugin, so it doesn't stay on a preset that is damaged.
    const auto showChoice = [this, &selector] { selector.SetSelection(choice->current); };
    MScrollBar& bar = scroller.GetBar(MAxis::Vertical);
    FollowChange(
        selector,
        [&] { return std::pair(selector.GetCellRectangle(selector.GetSelection()), bar.GetRange().pageSize); },
        [&bar](const std::pair<MRect, int>& view) {
            const auto& [cell, height] = view;
            bar.SetPosition(std::min(std::max(bar.GetPosition(), cell.Bottom() + 1 - height), cell.top), MNotify::Yes);
        });
    FollowChange(
        selector, [this] { return choice.GetRevision(); }, showChoice);
    On(selector, selector.onNotify, [this, &selector, showChoice] {
        const int wanted = selector.GetSelection();
        showChoice();
        plugin.LoadActivePreset(wanted);
    });
}

void MPerformanceView::AddMeters()
{
    auto& meters = AddLayout<MLayoutRight>().Add<MPeakMeter>("Meters", MAxis::Vertical);
    meters.SetHelpText(metersHelp);
    FollowChange(
        meters, [this] { return plugin.meters.resetCount.load(); }, [&meters] { meters.ResetLevels(); });
    const bool showsReduction = plugin.GetEffect().description.reportsGainReduction;
    if (showsReduction) {
        constexpr double lowestDecibels = -20;
        meters.AddAxisdBLogarithmic({ lowestDecibels, 0 });
        meters.AddGainReductionMeter("R", plugin.meters.gainReduction, lowestDecibels);
        meters.AddSpacer();
    }
    meters.AddAxisdB();
    meters.AddPeakMeter("In", plugin.meters.input);
    meters.AddSpacer();
    if (plugin.GetInputBusCount() == 2) {
        meters.AddPeakMeter("Side", plugin.meters.sideChain);
        meters.AddSpacer();
    }
    meters.AddPeakMeter("Out", plugin.meters.output);
    if (!showsReduction)
        meters.AddAxisdB();
}

void MPerformanceView::AddImage()
{
    auto& background = AddLayout<MLayoutLeft>().Add<MColorBox>("ImageBg");
    background.color = MColor::FromRGB(0);
    ShowIf(background, [this] { return plugin.activePresetImage != nullptr && !plugin.activePresetImage->IsEmpty(); });
    auto& image = background.AddClient<MStatic>("Image");
    FollowChange(
        background, [this] { return plugin.activePresetImage; },
        [&image](const MBitmap* picture) { image.SetContentData(MContentData::FromImage(picture)); });
}
