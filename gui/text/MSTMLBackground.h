#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

class MDrawer;
class MSTMLAttributes;

// What lies behind a paragraph, a row or a cell.
struct MSTMLBackground {
    bool invert = false; // the text's colour behind inverted text
    std::uint8_t fillAlpha = 0; // of the text's colour; goes before `fill`
    MColor fill;
    std::int16_t border = 0;
    std::uint8_t borderAlpha = 255;

    void ReadFill(const MSTMLAttributes& attributes);
    // Answers whether what stands on it is painted inverted.
    bool Paint(MDrawer& drawer, MRect area, bool inverted) const;
};
