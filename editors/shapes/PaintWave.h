#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

#include <span>
#include <vector>

class MDrawer;

// Fills the columns from `left` on between the base and their rows, and draws a line through those.
void PaintFilledWave(MDrawer& drawer, int left, const std::vector<double>& rows, double baseRow, MColor color);

// One period, from -1 at the bottom of the area to 1 at its top.
void PaintPeriod(MDrawer& drawer, const MRect& area, std::span<const float> period, MColor color);
