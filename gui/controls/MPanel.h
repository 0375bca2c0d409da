#pragma once

#include "gui/window/MControl.h"

// Holds other controls. A framed one may have a caption; one without a frame paints nothing at all.
class MPanel : public MControl {
public:
    enum class Frame { None, Shown };

    explicit MPanel(MControl* parent, MString name = {}, Frame frame = Frame::None);
    MPanel(MControl* parent, MString name, const MString& caption); // framed
};
