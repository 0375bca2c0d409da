#pragma once

#include "gui/text/MContentData.h"
#include "gui/window/MControl.h"

// The labels of a scale, with their ticks. It is horizontal when it is wider than high.
class MStaticAxis : public MControl {
public:
    struct Label {
        MContentData content;
        int position = 0; // of its tick, along the axis
        MRect area;
    };
    // A function that returns those labels of the scale that fit into the strip, at least `spacing` apart.
    using Arrange
        = std::function<std::vector<Label>(const MDrawer& drawer, const MRect& strip, MAxis axis, int spacing)>;

    explicit MStaticAxis(MControl* parent, MString name = {}, Arrange arrange = {});

    Arrange arrange;
    int labelSpacing = 10;
    bool showTicks = true;
    bool ticksAtStart = false; // at the top or left edge, instead of the bottom or right one
    int tickLength = 2;

protected:
    void Paint(MDrawer& drawer) override;
};
