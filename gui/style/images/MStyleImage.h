#pragma once

#include "gui/draw/MDrawer.h"
#include "gui/style/images/MImageLayout.h"

// One picture of a style, in the user's colours and size.
struct MStyleImage {
    // Reads an element "image".
    MStyleImage(const MXMLElement& element, const MStyleSource& source, const MImageLayout& defaults);

    bool Fits(MSize area) const { return area.AtLeast(layout.minimalSize) == area; }
    // Draws nine-sliced: the corners unscaled, edges and centre filling what is between them.
    void DrawSliced(MDrawer& drawer, const MRect& area, std::uint8_t alpha, MColorOp op) const;

    MImageLayout layout;
    MBitmap bitmap;
};
