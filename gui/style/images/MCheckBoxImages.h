#pragma once

#include "gui/style/MControlLook.h"
#include "gui/style/images/MImageStates.h"

// The look of check boxes, or of radio buttons.
struct MCheckBoxImages {
    void Read(const MXMLElement& element, const MStyleSource& source);
    void Paint(const MControlLook& control, MDrawer& drawer, int markSize) const;

    MImageStates body;
    MEnumTable<MCheckBoxState::Grayed, MImageStates> marks;
};
