#pragma once

#include "gui/raster/MColorOp.h"
#include "values/geometry/MColor.h"

// Each draw mode has two inner loops. Drawing code looks its loop up once, and then calls it for each run of pixels.

// Puts one colour on neighbouring pixels.
using SolidRun = void (*)(MColor* pixels, int count, MColor color, int coverage);
// Blends a run of a picture's pixels onto a run of target pixels. The two must not overlap.
using SourceRun = void (*)(MColor* pixels, const MColor* source, int count, int alpha);

constexpr bool IsDrawingMode(MColorOp mode)
{
    return mode > MColorOp::None && mode <= MColorOp::AddAndOverflow;
}

// For a value that is no drawing mode, these return a loop that does nothing.
SolidRun GetSolidRun(MColorOp mode);
SourceRun GetSourceRun(MColorOp mode);
