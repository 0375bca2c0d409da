#pragma once

#include "gui/raster/MBitmap.h"
#include "platform/os/win32/WindowsHeader.h"

#include <memory>

// Where our pixels meet those of Windows. All drawing happens in plain memory, so this is all of GDI that is used.

// Only what lies inside the picture.
void CopyToScreen(HDC screen, const MBitmap& picture, const MRect& area);

// Empty when Windows doesn't hand the pixels out. A bitmap without any alpha is opaque.
MBitmap FromSystemBitmap(HBITMAP bitmap);
MBitmap FromIcon(HICON icon);

struct MSysBitmapDeleter {
    void operator()(HBITMAP bitmap) const { DeleteObject(bitmap); }
};
using MSysBitmap = std::unique_ptr<std::remove_pointer_t<HBITMAP>, MSysBitmapDeleter>;
