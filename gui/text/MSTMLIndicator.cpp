/*
 * Draws a bar between the columns of `middle` and `value` on a linear scale that spans the box,
 * then the frame and the mark on top of it. GetColumn converts both values, and may be called only
 * when minimum and maximum differ, because it divides by their difference.
 */
#include "gui/text/MSTMLIndicator.h"

#include "gui/draw/MDrawer.h"
#include "gui/text/FillShaded.h"
#include "gui/text/MSTMLAttributes.h"

void MSTMLIndicator::Read(const MSTMLAttributes& attributes)
{
    MSTMLObject::Read(attributes);
    attributes.Read("color", color);
    attributes.Read("bordercolor", borderColor);
    attributes.Read("value", value);
    attributes.Read("min", minimum);
    attributes.Read("max", maximum);
    attributes.Read("middle", middle);
}

int MSTMLIndicator::GetColumn(const MRect& area, double of) const
{
    const double span = area.width - 1;
    // In an area 101 wide with a range from 0 to 1, the value 0.25 gives 0.25 * 100 / 1 = 25.
    const double offset = (of - minimum) * span / (maximum - minimum);
    // Values outside the range end at the first or last column. The limit is applied before the
    // cast, as a huge double would not fit an int.
    return area.left + (offset > 0 ? static_cast<int>(std::min(offset, span)) : 0); // NaN gives 0 too
}

void MSTMLIndicator::PaintObject(const Context&, MDrawer& drawer, const MRect& area, bool) const
{
    const MRect inner = area.Shrunk(1, 1);
    const bool hasRange = maximum != minimum;
    const int mark = hasRange ? GetColumn(area, middle) : 0;
    if (hasRange && color.alpha != 0) {
        const int end = GetColumn(area, value);
        // A box too low to have rows inside the frame is filled over its full height.
        const MRect rows = inner.height > 0 ? inner : area;
        // The value may lie on either side of the mark, so the edges are sorted first.
        FillShaded(drawer, MRect::FromEdges(std::min(mark, end), rows.top, std::max(mark, end), rows.Bottom()), color);
    }
    if (borderColor.alpha == 0)
        return;
    drawer.Rectangle(inner, borderColor);
    // The mark is three pixels wide, with its middle on the column of `middle`.
    if (hasRange)
        drawer.FillRectangle({ mark - 1, inner.top + 1, 3, inner.height - 2 }, borderColor);
}
