#pragma once

#include "gui/gdi/win32/GDIValues.h"
#include "gui/gdi/win32/MGDIObject.h"

// What a device context fills shapes with. The alpha of the colour doesn't count.
class MWin32Brush final : public MGDIObject {
public:
    // Hollow: it fills nothing.
    MWin32Brush()
        : MGDIObject(GetStockObject(HOLLOW_BRUSH), "Could not create hollow brush.", Ownership::Borrowed)
    {
    }
    explicit MWin32Brush(MColor color)
        : MGDIObject(CreateSolidBrush(ToCOLORREF(color)), "Could not create solid brush.")
    {
    }
};
