#include "gui/values/MArrowSlider.h"

#include "core/RoundHalfUp.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"

namespace {

constexpr int markerDepth = 6;
constexpr int trackAlpha = 150;

int RoundPart(double part, int length)
{
    return static_cast<int>(RoundHalfUp(part * (length - 1)));
}

} // namespace

MArrowSlider::MArrowSlider(MControl* parent, MString name, MValueHandle value, MSide edge)
    : MDraggableValue(parent, std::move(name), MControlType::NoBackground, std::move(value))
    , edge(edge)
{
    layout.minimalClientSize = { markerDepth, markerDepth };
    if (MArrowSlider::GetDragAxis() == MAxis::Vertical)
        layout.ratio = { 0, 100 };
}

MAxis MArrowSlider::GetDragAxis() const
{
    return edge == MSide::Top || edge == MSide::Bottom ? MAxis::Horizontal : MAxis::Vertical;
}

void MArrowSlider::Paint(MDrawer& drawer)
{
    if (GetValue() == nullptr)
        return;
    const MRect area = GetClientRect();
    const bool horizontal = GetDragAxis() == MAxis::Horizontal;
    const int depth = horizontal ? drawer.ResizeY(markerDepth) : drawer.ResizeX(markerDepth);
    const int inwards = edge == MSide::Top || edge == MSide::Left ? 1 : -1;

    // A vertical slider has its minimum at the bottom, so that it follows the mouse.
    const MPoint tip = horizontal
        ? MPoint{ area.left + RoundPart(GetShownPosition(), area.width), inwards > 0 ? area.top : area.Bottom() }
        : MPoint{ inwards > 0 ? area.left : area.Right(), area.Bottom() - RoundPart(GetShownPosition(), area.height) };

    // The track that the tip points at.
    const int thickness = std::max(drawer.ResizeX(1), 1);
    const int outset = inwards > 0 ? 0 : thickness - 1;
    drawer.FillRectangle(horizontal ? MRect{ area.left, tip.y - outset, area.width, thickness }
                                    : MRect{ tip.x - outset, area.top, thickness, area.height },
        Faded(drawer.GetColor(MStdColor::Light), trackAlpha));

    // Line by line from the tip: a polygon this small would be lumpy. Every other line ends in the middle of a pixel.
    const MColor color = drawer.GetColor(MStdColor::Text);
    for (int line = 0; line <= depth; ++line) {
        const auto fill = [&](int from, int count, MColor ink) {
            drawer.FillRectangle(horizontal ? MRect{ tip.x + from, tip.y + inwards * line, count, 1 }
                                            : MRect{ tip.x + inwards * line, tip.y + from, 1, count },
                ink);
        };
        const int half = line / 2;
        fill(-half, 2 * half + 1, color);
        if (line % 2 == 1)
            for (const int end : { -half - 1, half + 1 })
                fill(end, 1, Faded(color, 128));
    }
}

void MArrowSlider::WriteHelp(MXMLElement& help) const
{
    MDraggableValue::WriteHelp(help);
    WriteControlHelp(help, "Arrow slider",
        "Arrow slider is an alternative to the tracker and its main advantage is that it is very small. Therefore it "
        "is used in some graphs next to an unit axis for example.");
    AddHints(help,
        "<control>Mouse wheel</control>, <control>arrow keys</control> and drag using <control>middle mouse "
        "button</control> or using <control>left mouse button while holding Ctrl</control> modifies the value more "
        "accurately.");
}
