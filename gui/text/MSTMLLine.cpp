/*
 * Paints a rule as a filled rectangle that keeps spaceX free at both sides. The vertical space
 * only enters the natural size; painting derives the row from the height of the area.
 */
#include "gui/text/MSTMLLine.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/text/MSTMLAttributes.h"
#include "gui/text/TextColors.h"

MSTMLLine::MSTMLLine()
{
    // The natural width leaves a single pixel between the side spaces, so a rule spans its band by
    // default.
    width = { .kind = MSTMLSize::Kind::Percent, .value = 100 };
}

void MSTMLLine::Read(const MSTMLAttributes& attributes)
{
    MSTMLObject::Read(attributes);
    attributes.Read("size", thickness);
    attributes.Read("hspace", spaceX);
    attributes.Read("vspace", spaceY);
    attributes.Read("color", color);
    attributes.Read("alpha", alpha);
}

void MSTMLLine::PaintObject(const Context&, MDrawer& drawer, const MRect& area, bool inverted) const
{
    const MColor ink = Faded(GetInk(drawer, color, inverted), alpha);
    // An area 13 high and a thickness of 1 give (13 - 1 - 1) / 2 = 5 rows above the rule.
    const int top = area.top + (area.height - 1 - thickness) / 2;
    if (ink.alpha != 0)
        drawer.FillRectangle({ area.left + spaceX, top, area.width - 2 * spaceX, thickness }, ink);
}
