#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MPoint.h"

class MDrawer;
class MXMLElement;

// The pointer of a dial as a line with round ends. Unlike a picture it turns, and it moves by less than a pixel.
struct MNeedle {
    explicit MNeedle(const MXMLElement& element);

    // The centre is in pixel corners, so that of the first pixel is (0.5, 0.5). The direction has the length 1.
    void Paint(MDrawer& drawer, MPointD center, double radius, MPointD direction, bool enabled) const;

    MColor color;
    std::uint8_t disabledAlpha;
    double from, to, width; // fractions of the dial's radius
};
