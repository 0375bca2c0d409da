#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

#include <span>
#include <vector>

class MDrawer;

// Fills each column, from `left` on, between baseRow and its row in `rows`, and draws a line through those rows.
void PaintFilledWave(MDrawer& drawer, int left, const std::vector<double>& rows, double baseRow, MColor color);

// Paints one period, with -1 at the bottom of the area and 1 at its top.
void PaintPeriod(MDrawer& drawer, const MRect& area, std::span<const float> period, MColor color);
