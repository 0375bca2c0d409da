/*
 * Reads and paints the ground under a paragraph, a row or a cell. Paint's result has to be handed
 * on to the content, which otherwise would be drawn in the wrong brightness for its ground.
 */
#include "gui/text/MSTMLBackground.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/text/FillShaded.h"
#include "gui/text/MSTMLAttributes.h"
#include "gui/text/TextColors.h"

void MSTMLBackground::ReadFill(const MSTMLAttributes& attributes)
{
    attributes.Read("invert", invert);
    attributes.ReadHexadecimal("fillalpha", fillAlpha);
    attributes.Read("fill", fill);
}

bool MSTMLBackground::Paint(MDrawer& drawer, MRect area, bool inverted) const
{
    const auto ink = [&] { return GetInk(drawer, MStdColor::Text, inverted); };
    if (invert) {
        // This fill excludes the border and the other fills. On a ground that is already inverted,
        // the content turns back to normal.
        FillShaded(drawer, area, ink());
        return !inverted;
    }

    // Each round draws one frame and shrinks the area, so the fills below cover only what the
    // border leaves.
    for (int i = 0; i < border && !area.IsEmpty(); ++i, area = area.Shrunk(1, 1))
        drawer.Rectangle(area, Faded(ink(), borderAlpha));
    if (fillAlpha != 0) {
        FillShaded(drawer, area, Faded(ink(), fillAlpha));
    } else if (fill.alpha != 0) {
        // The fill is itself adapted to an inverted ground, so the content on it is painted as
        // usual.
        FillShaded(drawer, area, inverted ? InvertBrightness(fill) : fill);
        return false;
    }
    return inverted;
}
