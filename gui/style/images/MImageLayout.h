#pragma once

#include "gui/draw/MBitmapFill.h"
#include "gui/style/definition/MStyleSource.h"

// How a picture is cut in nine, and how much it takes of the main colours.
struct MImageLayout {
    // What the element doesn't say stays as it is: sets hand their layout down to states, and states to pictures.
    void Read(const MXMLElement& element);
    void Colorize(MBitmap& bitmap, const MMainColors& mainColors) const;
    MColor Colorize(MColor color, const MMainColors& mainColors) const;

    MSize minimalSize = {}; // of the areas that the picture is used for
    MSize corner = {};
    MBitmapFill horizontalFill = MBitmapFill::Stretch; // of the top and bottom edges
    MBitmapFill verticalFill = MBitmapFill::Stretch;
    MBitmapFill centerFill = MBitmapFill::Stretch;
    std::array<std::uint8_t, 4> mainColorStrengths{};
    bool colorizeWithSaturation = true; // else only with the hue
};
