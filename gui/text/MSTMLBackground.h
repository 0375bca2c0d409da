#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

class MDrawer;
class MSTMLAttributes;

// The background of a paragraph, a row or a cell.
struct MSTMLBackground {
    bool invert = false; // fills with the text colour, and inverts the text
    std::uint8_t fillAlpha = 0; // fills with the text colour at this alpha; takes precedence over `fill`
    MColor fill;
    std::int16_t border = 0;
    std::uint8_t borderAlpha = 255;

    void ReadFill(const MSTMLAttributes& attributes);
    // Paints the background, and returns whether the content on it has to be painted inverted.
    bool Paint(MDrawer& drawer, MRect area, bool inverted) const;
};
