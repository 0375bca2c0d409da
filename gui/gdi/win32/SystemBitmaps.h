#pragma once

#include "gui/gdi/win32/MSysBitmap.h"
#include "gui/raster/MBitmap.h"

class MPalettedBitmap;

// Conversions between our bitmaps and those of Windows. Controls are drawn in plain memory, never through GDI.

// Copies an area of the picture, clipped to it, to the screen.
void CopyToScreen(HDC screen, const MBitmap& picture, const MRect& area);

// These copy a picture into a GDI bitmap, an MBitmap together with its clip rectangle. The result is empty when Windows
// can't create it.
MSysBitmap GetSystemBitmap(const MBitmap& picture);
MSysBitmap GetSystemBitmap(const MPalettedBitmap& picture);
// Copies a picture with premultiplied alpha, as MWin32DC::AlphaBlend needs it. Raises on failure.
MSysBitmap GetSystemBitmapWithAlpha(const MBitmap& picture);

// A DIB section: pixels that both GDI and our own code can draw into. Call GdiFlush before reading what GDI has drawn.
// The pixels are freed with the bitmap.
struct MDirectBitmap {
    explicit MDirectBitmap(MSize size); // raises when Windows can't create it

    MSysBitmap bitmap;
    std::span<MColor> pixels;
};

// These copy a GDI bitmap or an icon; the result is empty when Windows doesn't hand out the pixels. A bitmap whose
// alpha is 0 everywhere is taken as opaque.
MBitmap FromSystemBitmap(HBITMAP bitmap);
MBitmap FromIcon(HICON icon);
