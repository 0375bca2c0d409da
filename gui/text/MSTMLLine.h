/*
 * A rule whose natural size comes from its thickness and spaces: 13 by 13 with the defaults.
 */
#pragma once

#include "gui/text/MSTMLObject.h"

// A horizontal rule with space around it.
class MSTMLLine : public MSTMLObject {
public:
    MSTMLLine();
    void Read(const MSTMLAttributes& attributes) override;
    // The extra 1 leaves one pixel of rule between the side spaces at the natural width.
    MSize GetNaturalSize(const Context&) const override { return { 2 * spaceX + 1, thickness + 2 * spaceY }; }

private:
    void PaintObject(const Context& context, MDrawer& drawer, const MRect& area, bool inverted) const override;

    std::int16_t thickness = 1;
    std::int16_t spaceX = 6;
    std::int16_t spaceY = 6;
    MStdColor color = MStdColor::Shape;
    std::uint8_t alpha = 200;
};
