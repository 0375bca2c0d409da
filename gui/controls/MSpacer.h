#pragma once

#include "gui/window/MControl.h"

// A gap in a layout. The size is that at 100 %.
class MSpacer : public MControl {
public:
    MSpacer(MControl* parent, MString name, MSize size)
        : MControl(parent, std::move(name))
    {
        SetControlType(MControlType::Empty);
        options.acceptsInput = false;
        options.documented = false;
        layout.minimalClientSize = size;
        layout.sizeIsMinimal = true;
        layout.ratio = {};
    }
};
