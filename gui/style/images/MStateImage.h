#pragma once

#include "gui/style/images/MFillDescription.h"
#include "gui/style/images/MStyleImage.h"

// The look of one state of one part of a control: the first of its pictures that fits, then its fill.
struct MStateImage {
    void Read(const MXMLElement& element, const MStyleSource& source, MImageLayout layout, MFillDescription defaults);

    // The least size that a control needs to show this state.
    MSize GetNaturalSize() const;
    // The size of the first picture; empty without one.
    MSize GetPictureSize() const { return images.empty() ? MSize{} : images.front().bitmap.GetSize(); }

    void Paint(MDrawer& drawer, const MRect& area, std::uint8_t alpha) const;
    // For marks: the picture keeps its size and shape where it can, and the fill is flat.
    void PaintCentered(MDrawer& drawer, const MRect& area, std::uint8_t alpha) const;

    MFillDescription fill;
    std::vector<MStyleImage> images;

private:
    const MStyleImage* FindImage(MSize area) const;
};
