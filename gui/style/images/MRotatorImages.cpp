/*
 * Reads and paints dials, whose pointer is a drawn needle, a picture or both. PaintRotator and
 * PaintKnob differ in where they put the dial and whether they paint the plate; both then leave
 * the pointer to PaintPointer, which works from the dial's rectangle. Parts that the element lacks
 * keep their default sets, which have an alpha of 0.
 */
#include "gui/style/images/MRotatorImages.h"

#include "gui/style/definition/Attributes.h"

#include <numbers>

void MRotatorImages::Read(const MXMLElement& element, const MStyleSource& source)
{
    if (const MXMLElement* set = element.FindSubItem("image"))
        body = MImageStates(*set, source);
    if (const MXMLElement* set = element.FindSubItem("selector"))
        pointer = MImageStates(*set, source);
    if (const MXMLElement* set = element.FindSubItem("valuebutton"))
        plate = MImageStates(*set, source);
    if (const MXMLElement* line = element.FindSubItem("needle"))
        needle.emplace(*line);
    baseAngle = ReadNumber(element, "baseangle", baseAngle);
    pointerRatio = ReadNumber(element, "selectorratio", pointerRatio);
}

void MRotatorImages::PaintRotator(const MControlLook& control, MDrawer& drawer) const
{
    const MSize room = control.size - MSize{ 0, plate.GetNormal().fill.size.height };
    const MPoint center{ room.width / 2, room.height / 2 };
    MSize size = body.GetNormal().GetPictureSize();
    // Either size being empty would lead to a division by zero below.
    if (!size.IsEmpty() && !room.IsEmpty()) {
        // The larger ratio decides, so the picture fits both ways and keeps its proportions. A
        // picture of 40 x 40 in a room of 100 x 80 gives 0.5, and so a dial of 80 x 80: small
        // pictures are enlarged too.
        const double shrink = std::max(double(size.width) / room.width, double(size.height) / room.height);
        size = { int(size.width / shrink), int(size.height / shrink) };
    }
    const MRect dial = MRect::At(center - MPoint{ size.width / 2, size.height / 2 }, size);
    body.Paint(drawer, dial, control.state);
    PaintPointer(control, drawer, dial);
}

void MRotatorImages::PaintKnob(const MControlLook& control, MDrawer& drawer) const
{
    // A knob that is higher than its dial doesn't make an oval of it.
    const MSize size = body.GetNormal().GetPictureSize().AtMost(control.size);
    const MRect dial = MRect::At({ 0, (control.size.height - size.height) / 2 }, size);
    body.Paint(drawer, dial, control.state);
    // Between the dial and the pointer, so that the plate covers the dial but not the pointer.
    plate.Paint(drawer, MRect::OfSize(control.size), control.state);
    PaintPointer(control, drawer, dial);
}

void MRotatorImages::PaintPointer(const MControlLook& control, MDrawer& drawer, const MRect& dial) const
{
    using std::numbers::pi;
    // Clockwise from straight down.
    const double angle = baseAngle + 2 * (pi - baseAngle) * MControlLook::Range::Limit(control.range.end);
    const MPointD direction{ -std::sin(angle), std::cos(angle) };
    if (needle)
        needle->Paint(drawer, { dial.left + dial.width / 2.0, dial.top + dial.height / 2.0 },
            std::min(dial.width, dial.height) / 2.0, direction, control.state.enabled);

    const MPoint center = dial.Position() + MPoint{ dial.width / 2, dial.height / 2 };
    // Width and height are taken separately, so the picture follows an oval on an oval dial. On a
    // dial 80 wide with a ratio of 0.5, it goes at most 20 pixels to each side.
    const auto reach = [&](int diameter, double part) { return int(std::lround(diameter / 2 * part * pointerRatio)); };
    const MPoint place = center + MPoint{ reach(dial.width, direction.x), reach(dial.height, direction.y) };
    const MSize size = pointer.GetNormal().GetPictureSize();
    pointer.Paint(drawer, MRect::At(place - MPoint{ size.width / 2, size.height / 2 }, size), control.state);
}
