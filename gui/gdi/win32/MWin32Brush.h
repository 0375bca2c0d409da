#pragma once

#include "gui/gdi/win32/GDIValues.h"
#include "gui/gdi/win32/MGDIObject.h"

// A GDI brush, with which a device context fills shapes. The colour's alpha is ignored.
class MWin32Brush final : public MGDIObject {
public:
    // Makes a hollow brush, which fills nothing.
    MWin32Brush()
        : MGDIObject(GetStockObject(HOLLOW_BRUSH), "Could not create hollow brush.", Ownership::Borrowed)
    {
    }
    explicit MWin32Brush(MColor color)
        : MGDIObject(CreateSolidBrush(ToCOLORREF(color)), "Could not create solid brush.")
    {
    }
};
