#pragma once

#include "gui/draw/MDrawer.h"

class MXMLElement;

// The fill of a state, beside its pictures: a coloured area and its outline.
struct MFillDescription {
    // Attributes that the element lacks keep their values, except for the gradient.
    void Read(const MXMLElement& element);
    void Paint(MDrawer& drawer, const MRect& area, std::uint8_t stateAlpha) const;

    MSize size; // the size of a state without pictures
    bool minimalSizeByCorners = false;
    int cornerSize = 0;
    MColorOp op = MColorOp::Alphablend; // also applies to the pictures
    std::uint8_t alpha = 255; // applies only to the pictures
    MColor color;
    MColor outline;
    MSize inset;
    std::uint8_t gradient = 16; // by how much the brightness of the middle differs, when the corners are square
};
