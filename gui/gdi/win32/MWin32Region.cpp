/*
 * Creates GDI regions from a rectangle, an ellipse or an alpha mask. The mask constructor begins
 * with the mask's whole rectangle and subtracts the runs of too little coverage from it, row by
 * row.
 */
#include "gui/gdi/win32/MWin32Region.h"

#include "gui/gdi/win32/MWin32DC.h"
#include "gui/raster/MAlphaMask.h"

#include <algorithm>

MWin32Region::MWin32Region(const MRect& area, Shape shape)
    : MGDIObject((shape == Shape::Rectangle ? CreateRectRgn : CreateEllipticRgn)(
                     area.left, area.top, area.left + area.width, area.top + area.height),
        "Could not create rectangular region.")
{
}

MWin32Region::MWin32Region(const MAlphaMask& mask, std::uint8_t minimalCoverage)
    : MWin32Region(mask.GetRect())
{
    // The gaps are cut out run by run: a window has few, and a call for every pixel would take seconds.
    const auto isCovered = [=](std::uint8_t coverage) { return coverage >= minimalCoverage; };
    for (int y = 0; y < mask.GetHeight(); ++y) {
        const std::uint8_t* const row = mask.GetRow(y);
        const std::uint8_t* const end = row + mask.GetWidth();
        // With a minimum of 5, the row 9 9 0 0 9 puts gap at index 2 and behind at 4, so a strip
        // of width 2 is cut at x = 2. The next search then reaches the end, and the loop stops.
        for (const std::uint8_t* gap = std::find_if_not(row, end, isCovered); gap != end;) {
            const std::uint8_t* const behind = std::find_if(gap, end, isCovered);
            const MWin32Region cut(MRect{ int(gap - row), y, int(behind - gap), 1 });
            CheckGDI(CombineRgn(Get(), Get(), cut.Get(), RGN_DIFF) != ERROR);
            gap = std::find_if_not(behind, end, isCovered);
        }
    }
}
