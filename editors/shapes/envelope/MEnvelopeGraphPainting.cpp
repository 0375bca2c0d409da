/*
 * Paints an envelope graph in layers: the fill, the curve's line, then the marks that can be
 * dragged, and last the selection rectangle and the readout of a running drag. Paint makes one
 * view of the curve and hands it to the helpers, so they agree on pixels and scale. Marks and
 * readout are left out while the graph is disabled or in drawing mode. The drag's index is read
 * only while the curve has as many points as shownPointCount says.
 */
#include "editors/shapes/envelope/MEnvelopeGraph.h"

#include "core/text/MFormat.h"
#include "editors/shapes/envelope/PaintEnvelope.h"
#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/Blend.h"

namespace {

void PaintEnvelopeFill(MDrawer& drawer, const MEnvelopeView& view, double baseValue, MColor color)
{
    const MGraphTransform& transform = view.transform;
    const MGraphRange values{ view.envelope.minY, view.envelope.maxY };
    const MGraphRange visibleRows{ transform.area.top - 1.0, transform.area.Bottom() + 1.0 };
    // The value is first held within the envelope's own range, then the row within one pixel of
    // the area. In a zoomed view the curve may lie far outside, and the fill then still ends just
    // beyond the border.
    const auto toRow = [&](double value) { return visibleRows.Clamp(transform.ToPixelY(values.Clamp(value))); };
    std::vector<double> rows;
    // Right() belongs to the area, so it gets a row too. FillColumns takes the rows as consecutive
    // columns from area.left, so none may be skipped.
    for (int column = transform.area.left; column <= transform.area.Right(); ++column)
        rows.push_back(toRow(view.computer.ComputeAt(transform.ToValueX(column))));
    const MClipScope clip(drawer, transform.area);
    drawer.FillColumns(transform.area.left, rows, toRow(baseValue), color);
}

void PaintMarkDisc(MDrawer& drawer, MPointD center, double diameter, MColor color)
{
    // A line of a single point comes out as a dot as wide as the line.
    drawer.SmoothLine({ &center, 1 }, diameter, color);
}

void PaintSmoothingBar(MDrawer& drawer, const MEnvelopeView& view, int index, MColor color)
{
    const auto [left, right] = view.GetSmoothingHandles(index);
    const int thickness = view.Scale(1), reach = view.Scale(4);
    // At scale 1 the bar is 1 pixel thick on the point's own row, and the posts reach 4 pixels up
    // and down, 9 in all. At scale 2 the bar is 2 thick and starts one row higher, with posts of
    // 18.
    const int row = view.GetPixel(index).y - thickness / 2;
    // Bar and posts meet without overlapping: the left post ends at column left and the bar starts
    // at left + 1. The color is translucent, so pixels painted twice would stand out.
    drawer.FillRectangle(MRect::FromEdges(left + 1, row, right - 1, row + thickness - 1), color);
    for (const int column : { left - thickness + 1, right })
        drawer.FillRectangle({ column, row - reach, thickness, 2 * reach + thickness }, color);
}

} // namespace

void MEnvelopeGraph::Paint(MGraphEditor& host, MDrawer& drawer)
{
    const MEnvelopeView view = GetView();
    if (view.envelope.points.empty())
        return;
    const MRect& area = view.transform.area;
    if (showFill)
        PaintEnvelopeFill(drawer, view, edited->baseValue, Faded(GetColor(drawer), 40));
    {
        // The negative margin widens the clip, so a line along the border keeps its outer half.
        const MClipScope clip(drawer, area.Shrunk(-view.Scale(1), -view.Scale(1)));
        drawer.SmoothLine(TraceEnvelope(view), 2 * view.scale, GetColor(drawer));
    }
    if (!enabled || view.envelope.drawingMode)
        return;

    PaintMarks(drawer, view);
    // GetReadout uses the drag's index, and for a segment the one after it, which may not exist
    // once the number of points has changed.
    if (!drag || view.envelope.points.size() != shownPointCount)
        return;
    if (drag->part == Part::None) {
        const MClipScope clip(drawer, area);
        DrawSelectionRectangle(drawer, view.transform.ToWholePixel(drag->corner),
            view.transform.ToWholePixel(drag->opposite), MStdColor::Green);
    }
    host.SetReadout(GetReadout(host));
}

void MEnvelopeGraph::PaintMarks(MDrawer& drawer, const MEnvelopeView& view) const
{
    const auto& points = view.envelope.points;
    const MRect& area = view.transform.area;
    // A point on the border has a mark 8 wide, so about 4 pixels of it lie outside the area. The
    // wider clip leaves room for that.
    const MClipScope clip(drawer, area.Shrunk(-view.Scale(5), -view.Scale(5)));
    const MColor color = GetColor(drawer);
    // Dark text suggests a light background, so the handles are filled with white, otherwise with
    // black.
    const MColor background = MColor::FromRGB(GetBrightness(drawer.GetColor(MStdColor::Text)) < 128 ? 0xFFFFFF : 0);

    for (int index = 0; index < std::ssize(points); ++index) {
        if (points.size() > 1)
            PaintSmoothingBar(drawer, view, index, Faded(color, 200));
        const std::optional<MPointD> handle = view.GetCurvatureHandle(index);
        if (handle && area.Contains(view.transform.ToWholePixel(*handle))) {
            // The smaller disc painted over the larger leaves a ring 1.25 pixels wide at scale 1.
            PaintMarkDisc(drawer, view.transform.ToPixel(*handle), 7.5 * view.scale, color);
            PaintMarkDisc(drawer, view.transform.ToPixel(*handle), 5 * view.scale, background);
        }
    }

    // Points get a loop of their own so that they lie above all bars and handles. While a
    // selection rectangle is drawn, the points in it already look selected, though their flags
    // aren't changed here.
    const bool isSelecting = drag && drag->part == Part::None;
    for (int index = 0; index < std::ssize(points); ++index) {
        const MEnvelope::Point& point = points[index];
        if (!area.Contains(view.GetPixel(index)))
            continue;
        const bool isSelected = point.Has(MEnvelope::Point::Selected)
            || (isSelecting && IsInRectangle(point, drag->corner, drag->opposite));
        // Selection goes before the lock: a locked point that is selected shows green, not red.
        const MColor markColor = isSelected       ? drawer.GetColor(MStdColor::Green)
            : point.Has(MEnvelope::Point::Locked) ? drawer.GetColor(MStdColor::Red)
                                                  : color;
        PaintMarkDisc(drawer, view.transform.ToPixel({ point.x, point.y }), 8 * view.scale, markColor);
    }
}

MString MEnvelopeGraph::GetReadout(const MGraphEditor& host) const
{
    const auto& points = GetEnvelope().points;
    const auto describe = [&](const MEnvelope::Point& point) {
        return pointReadout ? pointReadout(point) : host.FormatPoint({ point.x, point.y });
    };
    // Needs a running drag, which Paint has checked. A selection rectangle leaves the switch and
    // is described by its two corners below.
    switch (drag->part) {
    case Part::None:
        break;
    case Part::Point:
        return describe(points[drag->index]);
    case Part::Curvature:
        return points[drag->index].GetCurvatureText();
    case Part::LeftSmoothing:
        return FormatPercents(points[drag->index].smoothX1);
    case Part::RightSmoothing:
        return FormatPercents(points[drag->index].RightSmoothing());
    case Part::Segment:
        return Format("A = {0}\nB = {1}", describe(points[drag->index]), describe(points[drag->index + 1]));
    }
    return Format("{0}, {1}\n{2}, {3}", host.FormatX(drag->corner.x), host.FormatY(drag->corner.y),
        host.FormatX(drag->opposite.x), host.FormatY(drag->opposite.y));
}
