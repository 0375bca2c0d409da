#pragma once

#include "gui/draw/MBitmapFill.h"
#include "gui/style/definition/MStyleSource.h"

// A picture's nine-slice layout, and how strongly each colour tints it.
struct MImageLayout {
    // Attributes that the element lacks keep their values: sets pass their layout down to states, and states to
    // pictures.
    void Read(const MXMLElement& element);
    void Colorize(MBitmap& bitmap, const MTintColors& colors) const;
    MColor Colorize(MColor color, const MTintColors& colors) const;

    MSize minimalSize = {}; // of the areas that the picture is used for
    MSize corner = {};
    MBitmapFill horizontalFill = MBitmapFill::Stretch; // of the top and bottom edges
    MBitmapFill verticalFill = MBitmapFill::Stretch;
    MBitmapFill centerFill = MBitmapFill::Stretch;
    std::array<std::uint8_t, std::tuple_size_v<MTintColors>> tints{}; // the strengths of the tints
    bool colorizeWithSaturation = true; // otherwise only the hue is changed
};
