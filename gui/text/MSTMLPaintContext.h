#pragma once

#include "gui/style/StyleNames.h"
#include "values/geometry/MColor.h"

class MDrawer;
class MSTML;

// The objects with which the items of a document are measured and painted.
struct MSTMLPaintContext {
    const MSTML& document;
    const MDrawer& style; // answers fonts, colours, pictures and metrics
    MStdFont font; // of text that names none
    MColor color;
    // The number of this call into the document. Fonts and metrics may change between calls, so cached measurements are
    // valid only within one.
    std::uint64_t pass;
};
