/*
 * Declares a styled text object with a fill, initially red, and a border colour, both open to
 * markup.
 */
#pragma once

#include "gui/text/MSTMLObject.h"

// A patch of colour.
class MSTMLRectangle : public MSTMLObject {
public:
    void Read(const MSTMLAttributes& attributes) override;

private:
    void PaintObject(const Context& context, MDrawer& drawer, const MRect& area, bool inverted) const override;

    MColor color = MColor::FromRGB(0xFF0000);
    MColor borderColor;
};
