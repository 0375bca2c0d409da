/*
 * Paints a small sample curve of a segment type with the type's name below it. Measure and Paint
 * work from the same side length, so the size that is asked for has room for the picture, its
 * margin and the text.
 */
#include "editors/shapes/envelope/MSegmentIcon.h"

#include "editors/shapes/envelope/PaintEnvelope.h"
#include "gui/draw/MDrawer.h"
#include "gui/draw/TextLayout.h"
#include "gui/style/StyleNames.h"

namespace {

constexpr int segmentIconSide = 48;

MEnvelope MakeTypicalSegment(MEnvelopeGraphType type)
{
    // In the order of the types. Those that repeat do so two or three times.
    constexpr double curvatures[] = { 1, 1, 0.6, 0.2, 0.9, 0, 0, 0.2, 0.18, 0.2, 0.2, 0.2 };
    MEnvelope envelope;
    // The type's number picks its curvature, so each type needs an entry in the table. The curve
    // ends at (1, 1).
    envelope.points = { { .cx = 1, .c = curvatures[static_cast<int>(type)], .type = type }, { .x = 1, .y = 1 } };
    return envelope;
}

} // namespace

MSize MSegmentIcon::Measure(const MDrawer& drawer) const
{
    const MSize name = MeasureTextExtent(drawer.GetFont(MStdFont::Small), GetEnumName(type));
    // Of the 4 extra units, Paint puts 2 above the picture, and the rest is left for the gap to
    // the name.
    return { std::max(drawer.ResizeX(segmentIconSide), name.width), drawer.ResizeY(segmentIconSide + 4) + name.height };
}

void MSegmentIcon::Paint(MDrawer& drawer, const MRect& area) const
{
    const MSize side = { drawer.ResizeX(segmentIconSide), drawer.ResizeY(segmentIconSide) };
    // Centers the picture when the name is wider: 80 pixels of area and a side of 48 leave 16 on
    // the left.
    const MRect picture = MRect::At({ area.left + (area.width - side.width) / 2, area.top + drawer.ResizeY(2) }, side);
    PaintEnvelopeCurve(drawer, picture, MakeTypicalSegment(type));
    drawer.AlignedTextOut(drawer.GetFont(MStdFont::Small),
        MRect::FromEdges(area.left, picture.Bottom() + 1, area.Right(), area.Bottom()), GetEnumName(type),
        MTextFlags::Caption | MTextFlags::Center, drawer.GetColor(MStdColor::Text));
}
