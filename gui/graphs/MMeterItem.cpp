/*
 * Polls one or two level sources and shows their peaks as bars and numbers. On each look, a
 * source's elapsed time and peaks go through the ballistics of its side, and UpdateDisplay then
 * asks the derived class for bar ranges and texts. These are pure virtual here, so the constructor
 * only builds the controls; the first display comes with SetChannelCount, once the whole object
 * exists.
 */
#include "gui/graphs/MMeterItem.h"

#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/graphs/MPeakMeter.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutClient.h"

// The parent has to be an MPeakMeter, or the cast throws.
MMeterItem::MMeterItem(MControl* parent, const MString& name, const std::vector<MMeterLevels*>& sources)
    : MControl(parent, name)
    , group(dynamic_cast<MPeakMeter&>(*parent))
{
    for (MMeterLevels* source : sources) {
        // There is one set of ballistics for each bar that can be shown, not for each channel of
        // the source.
        sides.push_back({ source, std::vector<MMeterBallistics>(group.GetMaximalChannelCount()) });
        // Drop the peaks that gathered before the meter existed.
        source->TakeSeconds();
        for (int channel = 0; channel < busStride; ++channel)
            source->Take(channel);
    }
    BuildChannelMeters();
}

void MMeterItem::BuildChannelMeters()
{
    const bool isHorizontal = group.GetBarDirection() == MAxis::Horizontal;
    group.DressLane(*this, GetName());
    if (!isHorizontal)
        valueBox = &group.AddValueBox(*this);

    // Accepts null, because valueBox is null with horizontal bars.
    const auto connect = [this](MButton* number) {
        if (number == nullptr)
            return;
        number->onClick.Connect(this, &MMeterItem::OnChannelBarClick);
        number->onRightClick.Connect(this, &MMeterItem::OnRightClick);
    };
    MLayout& stack = AddLayout<MLayoutClient>(Across(group.GetBarDirection()));
    stack.fixedSpacing = 1;
    for (int channel = 0; channel < group.GetMaximalChannelCount(); ++channel) {
        MBarMeter& bar = stack.Add<MBarMeter>(Format("Channel{0}", channel),
            isHorizontal ? MBarMeter::TextPlace::Right : MBarMeter::TextPlace::None, MPeakMeter::valueSize);
        bar.options.useParentHelp = true;
        bar.layout.sizeIsMinimal = true;
        bar.onRightClick.Connect(this, &MMeterItem::OnRightClick);
        connect(bar.GetTextButton());
        bars.push_back(&bar);
    }
    connect(valueBox);
}

void MMeterItem::SetChannelCount(int count)
{
    // Keeps every later index below channelCount within the bars and the ballistics.
    channelCount = std::clamp(count, 0, int(bars.size()));
    for (int channel = 0; channel < int(bars.size()); ++channel)
        bars[channel]->SetVisible(channel < channelCount);
    UpdateDisplay();
}

void MMeterItem::Look()
{
    // With long blocks, some polls find no new audio. After this many the host counts as stopped, and the bars fall by
    // the clock.
    constexpr int patience = 10;
    for (Side& side : sides) {
        double seconds = side.source->TakeSeconds();
        // At 40 ms a look, patience runs out after 0.4 s. Until then a look without audio feeds 0
        // seconds, which leaves the level where it is.
        side.idleLooks = seconds > 0 ? 0 : std::min(side.idleLooks + 1, patience);
        if (side.idleLooks == patience)
            seconds = MPeakMeter::interval / 1000.0;
        // Channels that aren't shown are taken too, so that their old peaks don't turn up when the
        // user chooses them.
        for (int channel = 0; channel < busStride; ++channel) {
            const float peak = side.source->Take(channel);
            // With a first channel of 2 and two bars, channels 2 and 3 feed bars 0 and 1.
            if (const int shown = channel - group.GetFirstChannel(); shown >= 0 && shown < channelCount)
                side.channels[shown].Feed(peak, seconds);
        }
    }
    UpdateDisplay();
}

void MMeterItem::UpdateDisplay()
{
    double highestOfAll = 0;
    for (int channel = 0; channel < channelCount; ++channel) {
        double highest = 0;
        for (const Side& side : sides)
            highest = std::max(highest, side.channels[channel].highest);
        highestOfAll = std::max(highestOfAll, highest);
        bars[channel]->SetRanges(GetRanges(channel));
        // A meter with two sources shows the first one below zero, but never as "-0.00".
        const bool isNegative = sides.size() == 2 && highest > std::max(sides[1].channels[channel].highest, 0.005);
        // With highest values of 3 in the first source and 1.5 in the second, this shows -3; if
        // they are equal, the number stays positive.
        bars[channel]->SetText(GetValueText(isNegative ? -highest : highest));
    }
    if (valueBox != nullptr)
        MBarMeter::SetReadout(*valueBox, GetValueText(highestOfAll));
}

void MMeterItem::ResetValues()
{
    // Level and held stay, so the bars and their markers go on undisturbed.
    for (Side& side : sides)
        for (MMeterBallistics& channel : side.channels)
            channel.highest = 0;
    UpdateDisplay();
}

void MMeterItem::ResetLevels()
{
    // Replaces the whole ballistics, so the markers and their hold times start afresh as well.
    for (Side& side : sides)
        std::ranges::fill(side.channels, MMeterBallistics{});
    UpdateDisplay();
}

void MMeterItem::OnChannelBarClick(const MOnClickParams&)
{
    // A click resets the numbers of the whole group, with Ctrl those of this meter only.
    if (MWindows::Get().GetInputState().control)
        ResetValues();
    else
        group.ResetValues();
}

void MMeterItem::OnRightClick(const MOnClickParams&)
{
    group.ShowContextMenu();
}
