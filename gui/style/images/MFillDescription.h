#pragma once

#include "gui/draw/MDrawer.h"

class MXMLElement;

// What a state shows besides its pictures: a coloured area and its outline.
struct MFillDescription {
    // What the element doesn't say stays as it is, except for the gradient.
    void Read(const MXMLElement& element);
    void Paint(MDrawer& drawer, const MRect& area, std::uint8_t stateAlpha) const;

    MSize size; // of a state without pictures
    bool minimalSizeByCorners = false;
    int cornerSize = 0;
    MColorOp op = MColorOp::Alphablend; // of the pictures too
    std::uint8_t alpha = 255; // only of the pictures
    MColor color;
    MColor outline;
    MSize inset;
    std::uint8_t gradient = 16; // by how much the brightness of the middle differs, when the corners are square
};
