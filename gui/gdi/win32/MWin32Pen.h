#pragma once

#include "gui/gdi/win32/GDIValues.h"
#include "gui/gdi/win32/MGDIObject.h"

// A GDI pen, with which a device context draws outlines. The colour's alpha is ignored.
class MWin32Pen final : public MGDIObject {
public:
    MWin32Pen(int width, MColor color, int style = PS_SOLID)
        : MGDIObject(CreatePen(style, width, ToCOLORREF(color)), "Could not create system pen.")
    {
    }
};
