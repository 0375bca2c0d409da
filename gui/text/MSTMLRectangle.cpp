/*
 * Reads and paints a filled rectangle with an optional border, leaving out whichever colour is
 * fully transparent.
 */
#include "gui/text/MSTMLRectangle.h"

#include "gui/draw/MDrawer.h"
#include "gui/text/MSTMLAttributes.h"

void MSTMLRectangle::Read(const MSTMLAttributes& attributes)
{
    MSTMLObject::Read(attributes);
    attributes.Read("color", color);
    attributes.Read("bordercolor", borderColor);
}

void MSTMLRectangle::PaintObject(const Context&, MDrawer& drawer, const MRect& area, bool) const
{
    const bool hasBorder = borderColor.alpha != 0;
    if (hasBorder)
        drawer.Rectangle(area, borderColor);
    // The fill keeps off the border: a bordered area of 10 by 6 gets a fill of 8 by 4.
    if (color.alpha != 0)
        drawer.FillRectangle(hasBorder ? area.Shrunk(1, 1) : area, color);
}
