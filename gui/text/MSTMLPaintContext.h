#pragma once

#include "gui/style/StyleNames.h"
#include "values/geometry/MColor.h"

class MDrawer;
class MSTML;

// What the items of a document are measured and painted with.
struct MSTMLPaintContext {
    const MSTML& document;
    const MDrawer& style; // answers fonts, colours, pictures and metrics
    MStdFont font; // of text that names none
    MColor color;
    // Counts the calls of the document. Fonts and metrics may change between two, but what was measured in one holds
    // until its end.
    std::uint64_t pass;
};
