/*
 * Lines up meters, scales and spacers as lanes, and drives all the meters from one timer. Every
 * meter passes through AddItem, and every scale through AddLane, which gives it the same label and
 * number boxes as a meter. The items share totalChannels, which follows the first meter's source,
 * and firstChannel, which they read as they fetch their peaks. A tick therefore settles both
 * before it lets the items look.
 */
#include "gui/graphs/MPeakMeter.h"

#include "core/RoundHalfUp.h"
#include "core/text/Translate.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MSpacer.h"
#include "gui/controls/MStatic.h"
#include "gui/controls/MStaticAxis.h"
#include "gui/draw/MDrawer.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MeterKinds.h"
#include "gui/lists/MMenu.h"
#include "gui/text/Markup.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutSide.h"

MPeakMeter::MPeakMeter(MControl* parent, MString name, MAxis barDirection)
    : MControl(parent, std::move(name))
    , barDirection(barDirection)
    , lanes(AddLayout<MLayoutClient>(Across(barDirection)))
{
    options.tabStop = false;
    SetControlType(MControlType::NoBackground);
    lanes.fixedSpacing = 0;
    SetTimer(interval);
}

MMeterItem& MPeakMeter::AddPeakMeter(const MString& meterName, MMeterLevels& amplitudes)
{
    return AddItem(lanes.Add<MLevelMeter>(meterName, amplitudes));
}

MMeterItem& MPeakMeter::AddGainRangeMeter(
    const MString& meterName, MMeterLevels& attenuation, MMeterLevels& boost, MGraphRange decibels)
{
    return AddItem(lanes.Add<MGainRangeMeter>(meterName, attenuation, boost, decibels));
}

MMeterItem& MPeakMeter::AddGainReductionMeter(
    const MString& meterName, MMeterLevels& reductions, std::optional<double> lowestDecibels)
{
    return AddItem(lanes.Add<MGainReductionMeter>(meterName, reductions, lowestDecibels));
}

MMeterItem& MPeakMeter::AddItem(MMeterItem& item)
{
    // The first meter sets the channel count for the whole panel; later ones are shown with it,
    // whatever their own sources have.
    if (items.empty())
        totalChannels = item.GetSource().GetChannelCount();
    // The new item is already the last control, so the one before it is at size() - 2. If that is
    // a scale, its ticks turn round to face this meter.
    if (const std::vector<MControl*>& all = lanes.GetControls(); all.size() > 1)
        if (auto* axis = dynamic_cast<MStaticAxis*>(all[all.size() - 2]->GetClientControl()))
            axis->ticksAtStart = false;
    items.push_back(&item);
    // Also fills the display for the first time, which needs the finished item because it calls
    // its virtual methods.
    item.SetChannelCount(CountShownChannels());
    return item;
}

MStaticAxis& MPeakMeter::AddAxisdB()
{
    return AddAxis(MAxisRendererVolumedB());
}

MStaticAxis& MPeakMeter::AddAxisdBLogarithmic(MGraphRange decibels, int step)
{
    // Without a step, a range from -24 to 0 dB gets 24 / 4 = 6 dB.
    return AddAxis(MAxisRendererVolumedBValues(decibels, step > 0 ? step : int(RoundHalfUp(decibels.Length() / 4))));
}

MStaticAxis& MPeakMeter::AddAxis(MAxisRenderer renderer)
{
    // The renderer is captured by value, because the axis may call this after AddAxis has
    // returned.
    const auto arrange = [renderer](const MDrawer& drawer, const MRect& strip, MAxis axis, int spacing) {
        std::vector<MStaticAxis::Label> labels;
        for (const auto& shown : renderer.Arrange(drawer.GetFont(), strip, axis, drawer.ResizeX(spacing)).labels) {
            MContentData content = MContentData::FromItemText(shown.text);
            content.borders = MSize{};
            content.colorId = MStdColor::Light;
            // Beside a vertical axis the labels give up 4 scaled pixels at either side, which
            // keeps them off the ticks.
            const MRect besideTicks = axis == MAxis::Vertical ? shown.area.Shrunk(drawer.ResizeX(4), 0) : shown.area;
            labels.push_back({ std::move(content), MGraphTransform::Round(shown.pixel), besideTicks });
        }
        return labels;
    };
    MStaticAxis& axis = AddLane({}).AddClient<MStaticAxis>("dB", arrange);
    axis.SetControlType(MControlType::NoBackground);
    axis.options.useParentHelp = true;
    // Faces the meter before, until AddItem finds that another one follows.
    axis.ticksAtStart = true;
    axis.layout.minimalClientSize = barDirection == MAxis::Horizontal ? MSize{ 120, 18 } : MSize{ 44, 100 };
    axis.layout.isForText = barDirection == MAxis::Vertical;
    return axis;
}

MControl& MPeakMeter::AddLane(const MString& laneName)
{
    MControl& lane = lanes.Add<MControl>(laneName);
    DressLane(lane, {});
    AddValueBox(lane).options.acceptsInput = false;
    (barDirection == MAxis::Horizontal ? lane.layout.ratio.y : lane.layout.ratio.x) = 0;
    return lane;
}

// Every lane has the same label before its bars and the same number after them, if only blank, so that all line up.
void MPeakMeter::DressLane(MControl& lane, const MString& title) const
{
    lane.SetControlType(MControlType::Empty);
    lane.options.tabStop = false;
    lane.options.useParentHelp = true;
    lane.layout.sizeIsMinimal = true;

    const bool isHorizontal = barDirection == MAxis::Horizontal;
    MContentData content = MContentData::FromText(title.IsEmpty() ? " " : Translate(title),
        isHorizontal ? MTextFlags::Caption : MTextFlags::Caption | MTextFlags::Center);
    content.borders = MSize{};
    MStatic& label = lane.AddLayout<MLayoutSide>(isHorizontal ? MSide::Left : MSide::Top).Add<MStatic>("name", content);
    label.SetFont(isHorizontal ? MStdFont::Normal : MStdFont::Bold);
    label.options.useParentHelp = true;
    label.layout.minimalClientSize = { 34, 0 };
    label.layout.isForText = true;
    label.layout.sizeIsMinimal = true;
}

// Meters call this for vertical bars only, since horizontal ones carry their own numbers. AddLane
// calls it for both directions, to keep the space.
MButton& MPeakMeter::AddValueBox(MControl& lane) const
{
    const MSide side = barDirection == MAxis::Horizontal ? MSide::Right : MSide::Bottom;
    return MBarMeter::AddReadout(lane.AddLayout<MLayoutSide>(side), "Content", valueSize);
}

void MPeakMeter::AddSpacer()
{
    lanes.Add<MSpacer>("Spacer", MSize{ 5, 5 });
}

void MPeakMeter::ResetValues()
{
    for (MMeterItem* item : items)
        item->ResetValues();
}

void MPeakMeter::ResetLevels()
{
    for (MMeterItem* item : items)
        item->ResetLevels();
}

void MPeakMeter::OnTimer()
{
    if (!items.empty() && items.front()->GetSource().GetChannelCount() != totalChannels) {
        totalChannels = items.front()->GetSource().GetChannelCount();
        // The total has to be updated first, as CountShownChannels depends on it. If 8 channels
        // become 4 while two are shown, a first channel of 6 moves back to 2.
        firstChannel = std::min(firstChannel, totalChannels - CountShownChannels());
        for (MMeterItem* item : items)
            item->SetChannelCount(CountShownChannels());
        Repaint();
    }
    // Comes after the change of count, so that new peaks go to the bars now visible.
    for (MMeterItem* item : items)
        item->Look();
}

void MPeakMeter::ShowContextMenu()
{
    const int shown = CountShownChannels();
    if (totalChannels <= shown)
        return;
    MMenu menu;
    // Offers each run of neighbouring channels: with 4 channels and two bars these are 1 & 2, 2 &
    // 3 and 3 & 4. The item's id is the first channel, counted from 0, so the choice can be stored
    // as it is.
    for (int first = 0; first + shown <= totalChannels; ++first) {
        MString text = Translate("Show channels ");
        for (int i = 1; i <= shown; ++i)
            text += (i > 1 ? " & " : "") + MString::FromInt64(first + i);
        menu.AddItem(EscapeMarkup(text), first == firstChannel ? MStdIcon::CheckBoxOn : MStdIcon::CheckBoxOff, first);
    }
    // The panel may be destroyed while the menu is open, so self is tested after ShowModal and
    // before any member is touched. The channel count may have fallen meanwhile too, which is why
    // the choice is limited anew.
    const MControlRef self = this;
    if (menu.ShowModal(this) == MModalValue::OK && self)
        firstChannel = std::min(static_cast<int>(menu.GetChosenId()), totalChannels - CountShownChannels());
}
