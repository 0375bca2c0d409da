#pragma once

#include "gui/raster/MBitmap.h"
#include "platform/os/win32/WindowsHeader.h"

#include <memory>

// Conversions between our bitmaps and those of Windows. All drawing happens in plain memory, so GDI is used only here.

// Copies an area of the picture, clipped to it, to the screen.
void CopyToScreen(HDC screen, const MBitmap& picture, const MRect& area);

// These give an empty bitmap when Windows doesn't hand the pixels out. A bitmap whose alpha is all 0 becomes opaque.
MBitmap FromSystemBitmap(HBITMAP bitmap);
MBitmap FromIcon(HICON icon);

struct MSysBitmapDeleter {
    void operator()(HBITMAP bitmap) const { DeleteObject(bitmap); }
};
using MSysBitmap = std::unique_ptr<std::remove_pointer_t<HBITMAP>, MSysBitmapDeleter>;
