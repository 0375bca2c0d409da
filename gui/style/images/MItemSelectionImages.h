#pragma once

#include "gui/style/images/MImageStates.h"

// What lies behind the rows of lists and trees, or of menus.
struct MItemSelectionImages {
    void Read(const MXMLElement& element, const MStyleSource& source)
    {
        highlighted = MImageStates(element, "selector", source);
        selected = MImageStates(element, "selecteditem", source);
    }

    MImageStates highlighted; // painted over the selection
    MImageStates selected;
};
