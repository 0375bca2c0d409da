#pragma once

#include "gui/style/MControlLook.h"
#include "gui/style/images/MCaptionStyle.h"

// The look of a control that can have a caption: windows, panels, lists, text fields and menus.
struct MPanelImages {
    void Read(const MXMLElement& element, const MStyleSource& source);
    const MCaptionStyle* FindCaption(MCaptionType type) const;
    void Paint(const MControlLook& control, MDrawer& drawer) const;

    MImageStates body;
    MCaptionStyle smallCaption;
    MCaptionStyle normalCaption;
    MCaptionStyle largeCaption;
};
