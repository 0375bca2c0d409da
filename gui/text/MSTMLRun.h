#pragma once

#include "gui/text/MSTMLObject.h"

#include <memory>
#include <optional>

// A stretch of a paragraph in one style, or one object in it.
struct MSTMLRun {
    // Without a font or colour, the context's is used.
    struct Style {
        std::optional<MStdFont> font;
        std::optional<MStdColor> color;
        std::uint8_t alpha = 255;
        bool inverse = false;
    };

    Style style;
    MString text; // a single placeholder character in a run that is an object
    std::unique_ptr<MSTMLObject> object;
};
