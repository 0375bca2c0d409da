#pragma once

#include "gui/style/images/MImageStates.h"

// The look of tab sets, or of menu bars.
struct MTabSetImages {
    void Read(const MXMLElement& element, const MStyleSource& source)
    {
        body = MImageStates(element, "image", source);
        item = MImageStates(element, "item", source);
        selectedItem = MImageStates(element, "selecteditem", source);
    }

    const MImageStates& GetItem(bool selected) const { return selected ? selectedItem : item; }

    MImageStates body;
    MImageStates item;
    MImageStates selectedItem;
};
