#pragma once

#include "gui/window/layouts/MLayout.h"

// Stacks pages in one place, as for tabs. It places the first visible one and needs room for the largest, visible or
// not.
class MLayoutSwitch : public MLayout {
public:
    using MLayout::MLayout;

    MRect Arrange(const MRect& area) override;
    void ComputeSize(MSizeNeeds& needs, Measure measure) override;
    MStretchFlags GetStretchFlags() const override;
};
