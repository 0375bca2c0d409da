#pragma once

#include "gui/style/MCaptionLayout.h"
#include "gui/style/images/MImageStates.h"

// One size of caption.
struct MCaptionStyle {
    void Read(const MXMLElement& element, const MStyleSource& source);
    void Paint(MDrawer& drawer, int width, MDrawState state) const;

    MImageStates images;
    MCaptionLayout layout;
    bool backgroundUnderCaption = false; // the body begins below the bar, and not behind it
    bool fillsBar = false; // the images fill the bar; otherwise they keep their own height
};
