/*
 * Draws a level meter out of segments, with an optional number in a child button. SetRanges stores
 * what is to be lit; Paint lays a faint bar over the whole scale and then each enabled range on
 * top, split at its threshold. DrawRange turns values into segment numbers and fills them. The
 * readout helpers are static, so they also serve buttons that belong to no meter.
 */
#include "gui/graphs/MBarMeter.h"

#include "gui/controls/MButton.h"
#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/window/layouts/MLayoutSide.h"

MBarMeter::MBarMeter(MControl* parent, MString name, TextPlace textPlace, MSize textSize)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    SetControlType(MControlType::NoBackground);
    // textButton stays null here, and SetText then does nothing.
    if (textPlace == TextPlace::None)
        return;
    const MSide side = textPlace == TextPlace::Right ? MSide::Right : MSide::Bottom;
    textButton = &AddReadout(AddLayout<MLayoutSide>(side), "text", textSize);
    textButton->onClick.Connect(this, &MBarMeter::OnTextClick);
}

MButton& MBarMeter::AddReadout(MLayout& strip, const char* buttonName, MSize minimalSize)
{
    MContentData blank = MContentData::FromItemText(" ");
    blank.borders = MSize{};
    MButton& button = strip.Add<MButton>(buttonName, std::move(blank));
    button.BlendIntoParent();
    button.SetFont(MStdFont::Small);
    button.options.useParentHelp = true;
    button.layout.minimalClientSize = minimalSize;
    button.layout.isForText = true;
    button.layout.sizeIsMinimal = true;
    return button;
}

void MBarMeter::SetReadout(MButton& button, const MString& text)
{
    // Meters tend to repeat the same text, and this spares the button a new content each time.
    if (button.GetContent().GetText() == text)
        return;
    MContentData content = button.GetContent();
    content.SetText(text);
    button.SetContentData(std::move(content));
}

void MBarMeter::SetRanges(std::vector<Range> newRanges)
{
    // The exchange has already stored the new ranges when the comparison runs, so it compares the
    // old ones with the new.
    if (std::exchange(ranges, std::move(newRanges)) != ranges)
        InvalidateRect(GetClientRect());
}

void MBarMeter::SetText(const MString& text)
{
    if (textButton != nullptr)
        SetReadout(*textButton, text);
}

void MBarMeter::Paint(MDrawer& drawer)
{
    const auto resolve
        = [&](const Color& color) { return color.custom.alpha ? color.custom : drawer.GetColor(color.id); };
    DrawRange(drawer, scale.min, scale.max, Faded(drawer.GetColor(MStdColor::Shape), 32));
    for (const Range& range : ranges) {
        if (!range.enabled)
            continue;
        // A range from 0 to 8 with a threshold of 6 is drawn from 0 to 6 and then from 6 to 8, the
        // second colour covering the segment they share. If the range begins above the threshold,
        // the first call gets reversed ends and draws nothing.
        DrawRange(drawer, range.lower, std::min(range.upper, range.threshold), resolve(range.color));
        if (range.upper > range.threshold)
            DrawRange(drawer, std::max(range.lower, range.threshold), range.upper, resolve(range.secondColor));
    }
}

void MBarMeter::DrawRange(MDrawer& drawer, double lower, double upper, MColor color) const
{
    const double from = scale.FractionOf(lower), to = scale.FractionOf(upper);
    // Written as a negation so that NaN is rejected too. A range that ends at or below the bottom
    // of the scale lights nothing, whereas a marker at the very top is still drawn.
    if (!(from <= to && from <= 1 && to > 0))
        return;
    const MRect& bar = GetClientRect();
    const bool isVertical = bar.height >= bar.width;
    const MAxis axis = isVertical ? MAxis::Vertical : MAxis::Horizontal;
    // One pixel of each step is the gap, so at least 2 are needed for a segment to be visible.
    const int step = std::max(2, isVertical ? ScaleY(segmentSize) : ScaleX(segmentSize));
    // This is the highest segment number, not the number of segments: 101 pixels with a step of 4
    // give 25, hence segments 0 to 25. A share of 0.4 then ends at segment 10.
    const int count = (Along(axis, bar.Size()) - 1) / step;
    const auto toSegment = [&](double share) { return MGraphTransform::Round(count * MGraphRange{}.Clamp(share)); };

    // Only segments that are designed to be thick have a sheen.
    const MColor contrast = segmentSize > 2 ? ChangeBrightness(color, GetBrightness(color) >= 128 ? -64 : 64) : color;
    const int first = toSegment(from), last = toSegment(to);
    for (int i = first; i <= last; ++i) {
        // Vertical bars count from the bottom: with a step of 4 and Bottom() at 99, segment 0
        // covers the rows 97 to 99, its gap is row 96, and segment 1 begins at row 93.
        const int start = isVertical ? bar.Bottom() - i * step - (step - 2) : bar.left + i * step;
        // The last segment can reach past the end of the bar and is cut there.
        const MRect segment = SliceAlong(axis, bar, start, step - 1).Intersected(bar);
        // Empty gaps would make a moving bar shimmer.
        if (i < last)
            drawer.FillRectangle(
                SliceAlong(axis, bar, isVertical ? start - 1 : start + step - 1, 1), Faded(color, 170));
        if (contrast == color)
            drawer.FillRectangle(segment, color);
        else
            drawer.FillRectangleGradient(segment, color, contrast,
                isVertical ? MGradientDirection::LeftToRight : MGradientDirection::TopToBottom);
    }
}
