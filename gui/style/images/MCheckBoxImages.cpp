/*
 * Paints a box's body over the whole control and then, at its left, either the mark for its check
 * state or the control's own picture. The body and the marks for all three states are required in
 * the definition.
 */
#include "gui/style/images/MCheckBoxImages.h"

void MCheckBoxImages::Read(const MXMLElement& element, const MStyleSource& source)
{
    body = MImageStates(element, "image", source);
    for (const MCheckBoxState state : { MCheckBoxState::On, MCheckBoxState::Off, MCheckBoxState::Grayed })
        marks[state] = MImageStates(element, GetEnumName(state), source);
}

void MCheckBoxImages::Paint(const MControlLook& control, MDrawer& drawer, int markSize) const
{
    body.Paint(drawer, MRect::OfSize(control.size), control.state);
    const MRect area = MRect::FromEdges(0, 0, markSize, control.size.height - 1);
    if (const MBitmap* picture = control.check.picture)
        return drawer.AlignedStretchBlt(
            area, *picture, picture->GetRect(), MPlacement::Center, control.check.pictureAlpha);
    // Off stands in when the table has no mark for the state.
    const MImageStates& mark = marks.GetOr(control.check.state, marks[MCheckBoxState::Off]);
    mark.GetImage(control.state).PaintCentered(drawer, area, mark.GetAlpha(control.state));
}
