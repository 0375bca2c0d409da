/*
 * Turns an envelope into a line of pixel positions and paints small pictures of curves with it.
 * PaintEnvelopeCurve prepares a computer of its own, fits the whole curve into an area and draws
 * what TraceEnvelope returns. MakePresetPreview builds on that: it reads a preset into a temporary
 * envelope with the edited curve's ranges, and offers the preview only if the preset's ranges
 * agree with them.
 */
#include "editors/shapes/envelope/PaintEnvelope.h"

#include "editors/shapes/envelope/MEditedEnvelope.h"
#include "editors/shapes/envelope/MEnvelopeView.h"
#include "gui/draw/MClipScope.h"
#include "gui/raster/Blend.h"
#include "gui/style/StyleNames.h"

#include <cmath>

namespace {

bool HasRangesOf(const MXMLElement& preset, const MEnvelope& envelope)
{
    // Documents keep twelve digits.
    const auto isSame = [&](const char* name, double own) {
        // An attribute that gives no number falls back to the envelope's own value and so counts
        // as the same. The tolerance is relative: for 1000 it is 0.00000001, and for 0 only an
        // exact 0 will do.
        return std::abs(preset.GetAttribute(name).ToDouble(own) - own) <= 1e-11 * std::abs(own);
    };
    return isSame("minx", envelope.minX) && isSame("maxx", envelope.maxX) && isSame("miny", envelope.minY)
        && isSame("maxy", envelope.maxY);
}

} // namespace

std::vector<MPointD> TraceEnvelope(const MEnvelopeView& view)
{
    const MGraphTransform& transform = view.transform;
    const MRect& area = transform.area;
    // Far outside a zoomed view a line needn't be exact.
    const MGraphRange rows{ area.top - 1e4, area.Bottom() + 1e4 };
    std::vector<MPointD> line;
    const auto add = [&](double column, double x) {
        line.push_back({ column, rows.Clamp(transform.ToPixelY(view.computer.ComputeAt(x))) });
    };

    const auto& points = view.envelope.points;
    // Relies on points sorted by x. Those left of the visible range are skipped, and from here on
    // the iterator only moves forward.
    auto point = std::ranges::lower_bound(points, transform.visible.x.min, {}, &MEnvelope::Point::x);
    for (int column = area.left; column <= area.Right(); ++column) {
        const double x = transform.ToValueX(column);
        for (; point != points.end() && point->x <= x; ++point) {
            // Held between the previous column and this one, so the line never runs backwards,
            // even where rounding would put the point a little outside.
            const double place = MGraphRange{ column - 1.0, double(column) }.Clamp(transform.ToPixelX(point->x));
            // Each point adds two positions in the same place, one with the height just before it
            // and one with its own. A jump thus becomes an upright line instead of a slope across
            // a column.
            add(place, point->x - transform.StepX() / 1000);
            add(place, point->x);
        }
        add(column, x);
    }
    return line;
}

void PaintEnvelopeCurve(MDrawer& drawer, const MRect& area, const MEnvelope& envelope)
{
    const MClipScope clip(drawer, area);
    MEnvelopeComputer computer;
    // TraceEnvelope asks the computer for heights, so it must be prepared first.
    computer.Prepare(envelope);
    const MGraphTransform transform = { { { envelope.minX, envelope.maxX }, { envelope.minY, envelope.maxY } },
        area.Shrunk(drawer.ResizeX(3), drawer.ResizeY(3)) };
    // Scaling 130 and dividing by 100 keeps the fraction of the width: 1.3 at normal size, 1.95 at
    // one and a half times that.
    drawer.SmoothLine(TraceEnvelope({ envelope, computer, transform }), drawer.ResizeY(130) / 100.0,
        drawer.GetColor(MStdColor::Shape));
}

MPresetPreview MakePresetPreview(std::shared_ptr<const MEditedEnvelope> edited)
{
    // Both functions share ownership of the edited envelope, so it lives at least as long as the
    // preview.
    const auto paint = [edited](MDrawer& drawer, const MRect& area, const MXMLDocument& preset) {
        const MEnvelope& own = *edited->curve;
        MEnvelope stored = { .points = {}, .minX = own.minX, .maxX = own.maxX, .minY = own.minY, .maxY = own.maxY };
        stored.Store(preset);
        drawer.FillRectangle(area, Faded(drawer.GetColor(MStdColor::Blue), 32));
        PaintEnvelopeCurve(drawer, area, stored);
    };
    const auto isShown
        = [edited](const MXMLDocument& preset) { return HasRangesOf(preset.GetElement(), *edited->curve); };
    return { .size = { 48, 48 }, .paint = paint, .isShown = isShown };
}
