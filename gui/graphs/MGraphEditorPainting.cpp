#include "gui/graphs/MGraphEditor.h"

#include "gui/draw/MClipScope.h"
#include "gui/draw/TextLayout.h"
#include "gui/raster/Blend.h"

namespace {

// The grid's alphas, out of 255. It is just visible, so that the curves stand out.
constexpr int majorGridAlpha = 80;
constexpr int minorGridAlpha = 30;
constexpr int axisLineAlpha = 70;

constexpr MSize readoutPadding{ 6, 3 };

} // namespace

void MGraphEditor::Paint(MDrawer& drawer)
{
    if (graphArea.IsEmpty())
        return;
    PaintAxes(drawer);
    SetReadout({});
    if (showCrosshairReadout && IsHovered() && graphArea.Contains(GetCursorPosition()))
        SetReadout(FormatPoint(GetTransform({ axisX.range, axisY.range }).ToValue(GetCursorPosition())));
    PaintGraphs(drawer);

    if (!readoutText.IsEmpty())
        DrawReadout(drawer, readoutText, readoutColor);
    if (drag == Drag::ZoomRectangle)
        DrawSelectionRectangle(drawer, GetTransform().ToWholePixel(dragStart), GetTransform().ToWholePixel(dragEnd));
}

void MGraphEditor::PaintAxes(MDrawer& drawer)
{
    const MRect &area = graphArea, &client = GetClientRect();
    const int gap = ScaleX(5);
    const MRect below = MRect::FromEdges(area.left, area.Bottom() + ScaleY(3), area.Right(), client.Bottom());
    const MRect left = MRect::FromEdges(client.left, area.top, area.left - gap, area.Bottom());
    const MRect right = MRect::FromEdges(area.Right() + gap, area.top, client.Right(), area.Bottom());
    snapPositionsX = PaintAxis(drawer, axisX, below, MAxis::Horizontal);
    snapPositionsY = PaintAxis(drawer, axisY, left, MAxis::Vertical);
    if (axisY2.showLabels)
        PaintAxis(drawer, axisY2, right, MAxis::Vertical);

    const MColor lineColor = Faded(drawer.GetColor(MStdColor::Light), axisLineAlpha);
    if (showAxisLines && axisX.showLabels)
        drawer.FillRectangle({ area.left, area.Bottom(), area.width, 1 }, lineColor);
    if (showAxisLines && (axisY.showLabels || axisY2.showLabels))
        drawer.FillRectangle({ area.left, area.top, 1, area.height }, lineColor);
}

// Paints one axis, and returns the positions that points can snap to.
std::vector<double> MGraphEditor::PaintAxis(
    MDrawer& drawer, const MGraphAxis& axis, const MRect& strip, MAxis direction) const
{
    const bool isHorizontal = direction == MAxis::Horizontal;
    const auto scale = [&](int designed) { return isHorizontal ? ScaleX(designed) : ScaleY(designed); };
    const MFont& labelFont = drawer.GetFont(MStdFont::Small);
    MGraphAxis::Layout arranged = axis.Arrange(
        labelFont, strip, direction, isHorizontal ? view.x : view.y, scale(10), scale(axis.labelSpacing));

    const MTextFlags flags = MTextFlags::Caption | (&axis == &axisY ? MTextFlags::Right : MTextFlags::LeftTop);
    if (axis.showLabels)
        for (const MAxisRenderer::ShownLabel& label : arranged.labels)
            drawer.AlignedTextOut(labelFont, label.area, label.text, flags, drawer.GetColor(MStdColor::Light));

    const MColor gridColor = Inverted(drawer.GetColor(MStdColor::Shape));
    if (&axis != &axisY2)
        for (const auto& [pixel, isMajor] : arranged.gridLines)
            drawer.FillRectangle(SliceAlong(direction, graphArea, pixel, 1).Intersected(graphArea),
                Faded(gridColor, isMajor ? majorGridAlpha : minorGridAlpha));
    return std::move(arranged.snapPositions);
}

void MGraphEditor::PaintGraphs(MDrawer& drawer)
{
    const MClipScope clip(drawer, GetClientRect());
    const std::vector<MGraph*> fromTop = ListFromTop();
    for (auto graph = fromTop.rbegin(); graph != fromTop.rend(); ++graph)
        if ((*graph)->visible && !(*graph)->overlayPainter)
            (*graph)->Paint(*this, drawer);
}

void MGraphEditor::SetReadout(MString text, MColor color)
{
    readoutText = std::move(text);
    readoutColor = color;
}

MSize MGraphEditor::MeasureReadoutBox(const MFont& textFont, const MString& text) const
{
    return MeasureTextExtent(textFont, text)
        + MSize{ 2 * ScaleX(readoutPadding.width), 2 * ScaleY(readoutPadding.height) };
}

MRect MGraphEditor::PlaceReadout(MPoint point, MSize boxSize) const
{
    const int distance = ScaleX(20);
    MRect box = MRect::At({ std::max(graphArea.left, point.x) + distance, point.y - boxSize.height / 2 }, boxSize);
    if (box.Right() >= graphArea.Right())
        box.left = std::min(point.x, graphArea.Right()) - distance - box.width + 1;
    return box.MovedInto(graphArea.Shrunk(1, 1));
}

MRect MGraphEditor::GetReadoutArea(const MDrawer& drawer) const
{
    if (readoutText.IsEmpty())
        return {};
    return PlaceReadout(GetCursorPosition(), MeasureReadoutBox(drawer.GetFont(), readoutText));
}

void MGraphEditor::DrawReadout(MDrawer& drawer, const MString& text, MColor color) const
{
    if (color.alpha == 0)
        color = drawer.GetColor(MStdColor::Shape);
    const MColor paper = MColor::FromRGB(GetLuminance(color) < 170 ? 0xFFFFFF : 0x202020).WithAlpha(235);
    const MFont& textFont = drawer.GetFont();
    DrawReadoutBox(
        drawer, text, color, paper, textFont, PlaceReadout(GetCursorPosition(), MeasureReadoutBox(textFont, text)));
}

void MGraphEditor::DrawReadoutBox(MDrawer& drawer, const MString& text, MColor color, MColor background,
    const MFont& textFont, const MRect& box) const
{
    drawer.FillRoundRectangle(box, ScaleX(3), background);
    drawer.RoundRectangle(box, ScaleX(3), color);
    const MRect inside = box.Shrunk(ScaleX(readoutPadding.width), ScaleY(readoutPadding.height));
    drawer.AlignedTextOut(textFont, inside, text, MTextFlags::LeftTop, color);
}

void DrawSelectionRectangle(MDrawer& drawer, MPoint corner, MPoint opposite, MStdColor color)
{
    const MRect band = MRect::At(corner, { 1, 1 }).United(MRect::At(opposite, { 1, 1 }));
    drawer.FillRectangle(band, Faded(drawer.GetColor(color), 50));
    drawer.Rectangle(band, drawer.GetColor(color).WithAlpha(255));
}
