#pragma once

#include "gui/text/MSTMLObject.h"

#include <memory>
#include <optional>

// A stretch of a paragraph in one style, or one object in it.
struct MSTMLRun {
    // What isn't named is the context's.
    struct Style {
        std::optional<MStdFont> font;
        std::optional<MStdColor> color;
        std::uint8_t alpha = 255;
        bool inverse = false;
    };

    Style style;
    MString text; // one character where there is an object
    std::unique_ptr<MSTMLObject> object;
};
