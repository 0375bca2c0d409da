#pragma once

#include "gui/style/MControlLook.h"
#include "gui/style/images/MImageStates.h"
#include "gui/style/images/MNeedle.h"

// The look of rotators, or of knobs: a dial with a needle, or with a picture that goes around its middle.
struct MRotatorImages {
    // Everything in the element is optional.
    void Read(const MXMLElement& element, const MStyleSource& source);

    // A rotator's dial fills the control; a knob's stands at its left.
    void PaintRotator(const MControlLook& control, MDrawer& drawer) const;
    void PaintKnob(const MControlLook& control, MDrawer& drawer) const;

    MImageStates body; // the dial
    MImageStates pointer;
    std::optional<MNeedle> needle;
    MImageStates plate; // lies over a whole knob, and gives it its size; its height is kept free below a rotator
    double baseAngle = 0.785398; // radians between straight down and each end of the pointer's travel
    double pointerRatio = 0.5; // of the dial's radius

private:
    void PaintPointer(const MControlLook& control, MDrawer& drawer, const MRect& dial) const;
};
