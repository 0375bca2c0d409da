#pragma once

#include "gui/gdi/win32/MSysBitmap.h"
#include "gui/raster/MBitmap.h"

class MPalettedBitmap;

// Conversions between our bitmaps and those of Windows. Controls are drawn in plain memory, never through GDI.

// Copies an area of the picture, clipped to it, to the screen.
void CopyToScreen(HDC screen, const MBitmap& picture, const MRect& area);

// These copy a picture, the first one with its clip rectangle. The copy is empty when Windows can't make it.
MSysBitmap GetSystemBitmap(const MBitmap& picture);
MSysBitmap GetSystemBitmap(const MPalettedBitmap& picture);
// A copy for MWin32DC::AlphaBlend, whose colours are multiplied by their alpha. Raises when there can be none.
MSysBitmap GetSystemBitmapWithAlpha(const MBitmap& picture);

// Pixels that both Windows and our code can draw into; call GdiFlush between the two. They go with the bitmap.
struct MDirectBitmap {
    explicit MDirectBitmap(MSize size); // raises when there can be none

    MSysBitmap bitmap;
    std::span<MColor> pixels;
};

// These give an empty bitmap when Windows doesn't hand the pixels out. A bitmap whose alpha is all 0 becomes opaque.
MBitmap FromSystemBitmap(HBITMAP bitmap);
MBitmap FromIcon(HICON icon);
