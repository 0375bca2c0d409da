#pragma once

#include "gui/gdi/win32/MGDIObject.h"
#include "values/geometry/MRect.h"

class MAlphaMask;

// A set of pixels, to which a window or a device context can be confined.
class MWin32Region final : public MGDIObject {
public:
    enum class Shape { Rectangle, Ellipse };

    explicit MWin32Region(const MRect& area, Shape shape = Shape::Rectangle);
    // Makes the region of all pixels whose coverage in the mask is at least minimalCoverage.
    MWin32Region(const MAlphaMask& mask, std::uint8_t minimalCoverage);

    HRGN Get() const { return static_cast<HRGN>(handle); }
};
