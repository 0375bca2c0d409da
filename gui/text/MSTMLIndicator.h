/*
 * Holds a bar's scale and colours, with defaults for a bar that grows from the left end over a
 * range from 0 to 1.
 */
#pragma once

#include "gui/text/MSTMLObject.h"

// A bar that reaches from a mark to a value.
class MSTMLIndicator : public MSTMLObject {
public:
    void Read(const MSTMLAttributes& attributes) override;

private:
    void PaintObject(const Context& context, MDrawer& drawer, const MRect& area, bool inverted) const override;
    int GetColumn(const MRect& area, double of) const;

    MColor color = MColor::FromRGB(0xFF0000);
    MColor borderColor = MColor::FromRGB(0x000000);
    double value = 0;
    // When minimum and maximum are equal there is no range, and neither bar nor mark is drawn.
    double minimum = 0;
    double maximum = 1;
    double middle = 0;
};
