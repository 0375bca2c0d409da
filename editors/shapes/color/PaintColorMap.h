#pragma once

#include "editors/shapes/color/MValueToColor.h"
#include "values/geometry/MRect.h"

class MDrawer;

// Fills `area` with a dot pattern that makes transparency visible and, unless `colors` is null, paints over it that
// part of their gradient. The whole gradient spans the rectangle `gradient`.
void PaintColorMap(MDrawer& drawer, const MValueToColor* colors, const MRect& gradient, const MRect& area);
