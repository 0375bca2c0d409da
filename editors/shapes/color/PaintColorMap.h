#pragma once

#include "editors/shapes/color/MValueToColor.h"
#include "values/geometry/MRect.h"

class MDrawer;

// Fills `area` with dots that show through what is transparent and, where there are colours, with its share of their
// gradient, which reaches across `gradient`.
void PaintColorMap(MDrawer& drawer, const MValueToColor* colors, const MRect& gradient, const MRect& area);
