#include "gui/window/win32/SystemBitmaps.h"

#include <algorithm>

namespace {

// Rows of MColor, from top to bottom.
BITMAPINFO Describe(MSize size)
{
    BITMAPINFO info = {};
    info.bmiHeader.biSize = sizeof info.bmiHeader;
    info.bmiHeader.biWidth = size.width;
    info.bmiHeader.biHeight = -size.height;
    info.bmiHeader.biPlanes = 1;
    info.bmiHeader.biBitCount = 32;
    return info;
}

} // namespace

void CopyToScreen(HDC screen, const MBitmap& picture, const MRect& area)
{
    const MRect part = area.Intersected(picture.GetRect());
    if (part.IsEmpty())
        return;
    // As a picture of just these rows: drivers don't agree on the end from which a first row is counted.
    const BITMAPINFO rows = Describe({ picture.GetWidth(), part.height });
    SetDIBitsToDevice(screen, part.left, part.top, part.width, part.height, part.left, 0, 0, part.height,
        picture.GetRow(part.top), &rows, DIB_RGB_COLORS);
}

MBitmap FromSystemBitmap(HBITMAP bitmap)
{
    BITMAP facts = {};
    if (GetObjectW(bitmap, sizeof facts, &facts) == 0)
        return {};
    MBitmap picture(MSize{ facts.bmWidth, facts.bmHeight });
    BITMAPINFO info = Describe(picture.GetSize());
    const HDC screen = GetDC(nullptr);
    const int rows = GetDIBits(screen, bitmap, 0, facts.bmHeight, picture.GetRow(0), &info, DIB_RGB_COLORS);
    ReleaseDC(nullptr, screen);
    if (rows == 0)
        return {};

    if (std::ranges::none_of(picture.GetPixels(), &MColor::alpha))
        for (MColor& pixel : picture.GetPixels())
            pixel.alpha = 255;
    return picture;
}

MBitmap FromIcon(HICON icon)
{
    ICONINFO parts = {};
    if (!GetIconInfo(icon, &parts))
        return {};
    const MSysBitmap colorBitmap(parts.hbmColor), maskBitmap(parts.hbmMask);
    MBitmap picture = FromSystemBitmap(colorBitmap.get());
    const MBitmap mask = FromSystemBitmap(maskBitmap.get()); // white where the icon is transparent
    const MRect both = picture.GetRect().Intersected(mask.GetRect());
    for (int y = 0; y < both.height; ++y)
        for (int x = 0; x < both.width; ++x)
            if (mask.At(x, y).red != 0)
                picture.At(x, y).alpha = 0;
    return picture;
}
