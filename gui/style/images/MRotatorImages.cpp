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
    baseAngle = ReadNumber(element, "baseangle", baseAngle);
    pointerRatio = ReadNumber(element, "selectorratio", pointerRatio);
}

void MRotatorImages::PaintRotator(const MControlLook& control, MDrawer& drawer) const
{
    const MPoint center{ control.size.width / 2, (control.size.height - plate.GetNormal().fill.size.height) / 2 };
    MSize size = body.GetNormal().GetPictureSize();
    if (!size.IsEmpty() && !control.size.IsEmpty()) {
        const double shrink
            = std::max(double(size.width) / control.size.width, double(size.height) / control.size.height);
        size = { int(size.width / shrink), int(size.height / shrink) };
    }
    const MRect dial = MRect::At(center - MPoint{ size.width / 2, size.height / 2 }, size);
    body.Paint(drawer, dial, control.state);
    PaintPointer(control, drawer, center, size);
}

void MRotatorImages::PaintKnob(const MControlLook& control, MDrawer& drawer) const
{
    // A knob that is higher than its dial doesn't make an oval of it.
    const MSize size = body.GetNormal().GetPictureSize().AtMost(control.size);
    const MRect dial = MRect::At({ 0, (control.size.height - size.height) / 2 }, size);
    body.Paint(drawer, dial, control.state);
    plate.Paint(drawer, MRect::OfSize(control.size), control.state);
    PaintPointer(control, drawer, dial.Position() + MPoint{ size.width / 2, size.height / 2 }, size);
}

void MRotatorImages::PaintPointer(const MControlLook& control, MDrawer& drawer, MPoint center, MSize dial) const
{
    using std::numbers::pi;
    // Clockwise from straight down.
    const double angle = baseAngle + 2 * (pi - baseAngle) * MControlLook::Range::Limit(control.range.end);
    const auto reach
        = [&](int diameter, double direction) { return int(std::lround(diameter / 2 * direction * pointerRatio)); };
    const MPoint place = center + MPoint{ reach(dial.width, -std::sin(angle)), reach(dial.height, std::cos(angle)) };
    const MSize size = pointer.GetNormal().GetPictureSize();
    pointer.Paint(drawer, MRect::At(place - MPoint{ size.width / 2, size.height / 2 }, size), control.state);
}
