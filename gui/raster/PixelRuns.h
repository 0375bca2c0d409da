#pragma once

#include "gui/raster/MColorOp.h"
#include "values/geometry/MColor.h"

// The two loops of every draw mode. Whatever is drawn looks its loop up once, and then only says where.

// Puts one colour on neighbouring pixels.
using SolidRun = void (*)(MColor* pixels, int count, MColor color, int coverage);
// Puts as many pixels of a picture on them, which lie elsewhere in memory.
using SourceRun = void (*)(MColor* pixels, const MColor* source, int count, int alpha);

constexpr bool IsDrawingMode(MColorOp mode)
{
    return mode > MColorOp::None && mode <= MColorOp::AddAndOverflow;
}

// What is no drawing mode gets a loop that does nothing.
SolidRun GetSolidRun(MColorOp mode);
SourceRun GetSourceRun(MColorOp mode);
