#pragma once

#include "gui/gdi/win32/GDIValues.h"
#include "gui/gdi/win32/MGDIObject.h"

// What a device context draws outlines with. The alpha of the colour doesn't count.
class MWin32Pen final : public MGDIObject {
public:
    MWin32Pen(int width, MColor color, int style = PS_SOLID)
        : MGDIObject(CreatePen(style, width, ToCOLORREF(color)), "Could not create system pen.")
    {
    }
};
