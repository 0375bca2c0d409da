#pragma once

#include "gui/style/images/MImageStates.h"

struct MButtonImages {
    void Read(const MXMLElement& element, const MStyleSource& source)
    {
        body = MImageStates(element, "image", source);
        contentMove = { source.ReadMeasure(element, "contentmovex"), source.ReadMeasure(element, "contentmovey") };
    }

    MImageStates body;
    MPoint contentMove; // the content's shift while the button is pressed or switched on
};
