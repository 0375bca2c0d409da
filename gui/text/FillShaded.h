#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

class MDrawer;

// Fills with a gradient that is slightly shaded towards the middle row.
void FillShaded(MDrawer& drawer, const MRect& area, MColor color);
