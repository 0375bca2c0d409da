#pragma once

#include "gui/draw/MDrawState.h"
#include "gui/style/StyleNames.h"
#include "values/geometry/MSize.h"

#include <cstdint>

class MBitmap;

// All that a style knows of a control. The control fills it in whenever it asks its style something, so styles hold
// nothing of controls, and pictures of controls need no window.
struct MControlLook {
    // The bar of a tracker or progress bar, from 0 to 1. Single values and dials use only `end`.
    struct Range {
        double start = 0;
        double end = 0;

        // Clamps to 0 to 1; NaN becomes 0.
        static double Limit(double value) { return value > 0 ? std::min(value, 1.0) : 0; }
    };

    struct Check {
        MCheckBoxState state = MCheckBoxState::Off;
        bool radio = false; // one of a group
        const MBitmap* picture = nullptr; // shown in place of the style's mark
        std::uint8_t pictureAlpha = 255;
    };

    // A scroll bar's thumb: its first and last pixel along the bar.
    struct Thumb {
        int start = 0;
        int end = 0;
        bool dragged = false;
    };

    MControlType type = MControlType::Empty;
    MCaptionType caption = MCaptionType::None;
    MSize size = {}; // as it is shown: the collapsed size of a collapsed control
    MDrawState state = {};
    bool windowBorder = false; // has the border of a window in place of that of its type
    bool resizable = false; // a window with a size grip
    bool invertedColors = false; // light on dark, see MStyle::InvertsColors
    bool defaultButton = false; // the one that Enter presses
    bool valueButton = false; // a tracker that wants a strip for typing its value
    Range range = {};
    Check check = {};
    Thumb thumb = {};
};
