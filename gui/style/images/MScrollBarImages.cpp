/*
 * Paints a scroll bar's body over the whole control and the thumb on top. The thumb's start and
 * end come from the control, and across the bar it takes the full breadth.
 */
#include "gui/style/images/MScrollBarImages.h"

#include "gui/style/definition/Attributes.h"

void MScrollBarImages::Read(const MXMLElement& element, const MStyleSource& source)
{
    body = MImageStates(element, "image", source);
    thumb = MImageStates(element, "locator", source);
    arrowSize = source.GetScale().Zoom(ParseInteger(element.GetRequiredAttribute("arrowsize")));
}

void MScrollBarImages::Paint(const MControlLook& control, MDrawer& drawer) const
{
    const MRect whole = MRect::OfSize(control.size);
    body.Paint(drawer, whole, control.state);
    // Both ends belong to the thumb: from 20 to 49 it is 30 pixels long.
    const MRect area = control.type == MControlType::HorizontalScrollBar
        ? MRect::FromEdges(control.thumb.start, 0, control.thumb.end, whole.Bottom())
        : MRect::FromEdges(0, control.thumb.start, whole.Right(), control.thumb.end);
    thumb.Paint(drawer, area, control.state);
}
