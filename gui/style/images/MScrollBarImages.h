#pragma once

#include "gui/style/MControlLook.h"
#include "gui/style/images/MImageStates.h"

struct MScrollBarImages {
    void Read(const MXMLElement& element, const MStyleSource& source);
    // The thumb's minimal length: the height of its image, for both orientations.
    int GetMinimalThumb() const { return thumb.GetNormal().fill.size.height; }
    void Paint(const MControlLook& control, MDrawer& drawer) const;

    MImageStates body; // with the arrows
    MImageStates thumb;
    int arrowSize = 0;
};
