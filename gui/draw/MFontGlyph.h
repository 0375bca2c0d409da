#pragma once

#include "values/geometry/MPoint.h"

#include <memory>

class MAlphaMask;

// The picture of a character. One that the font can't load has neither mask nor advance.
struct MFontGlyph {
    int advance = 0; // how far the pen moves, without the font's spacing
    MPoint offset; // from the pen on the baseline to the mask's top left corner
    std::shared_ptr<const MAlphaMask> mask; // null without pixels
};
