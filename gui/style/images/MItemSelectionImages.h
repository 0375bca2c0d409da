#pragma once

#include "gui/style/images/MImageStates.h"

// The backgrounds of rows in lists and trees, or in menus.
struct MItemSelectionImages {
    void Read(const MXMLElement& element, const MStyleSource& source)
    {
        highlighted = MImageStates(element, "selector", source);
        selected = MImageStates(element, "selecteditem", source);
    }

    MImageStates highlighted; // painted over the selection
    MImageStates selected;
};
