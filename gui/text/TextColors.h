#pragma once

#include "gui/style/StyleNames.h"
#include "values/geometry/MColor.h"

class MDrawer;

// The colours that the items of styled text have in common.

// A colour of the style, or its opposite.
MColor GetInk(const MDrawer& drawer, MStdColor id, bool inverted);
// A colour of the style for use in text. "Highlight" is meant as a background for dark text, and is darkened to be
// legible.
MColor GetLetterColor(const MDrawer& drawer, MStdColor id);

// Swaps dark and light, keeping the hue.
MColor InvertBrightness(MColor color);
