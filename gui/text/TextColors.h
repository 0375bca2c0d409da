#pragma once

#include "gui/style/StyleNames.h"
#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

class MDrawer;

// The colours and fills that the items of styled text have in common.

// A colour of the style, or its opposite.
MColor GetInk(const MDrawer& drawer, MStdColor id, bool inverted);
// The same colour for letters. "Highlight" is made to lie behind dark text, and is darkened to be read itself.
MColor GetLetterColor(const MDrawer& drawer, MStdColor id);

// Dark for light and light for dark, in the same hue.
MColor InvertBrightness(MColor color);

// Fills with a breath of shade towards the middle row.
void FillShaded(MDrawer& drawer, const MRect& area, MColor color);
