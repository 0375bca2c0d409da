/*
 * Converts pictures to GDI bitmaps and back, by describing their pixels to Windows as uncompressed
 * rows. On the way to Windows, CreateSection copies the rows into a new DIB section; on the way
 * back, GetDIBits fills an MBitmap. MDirectBitmap skips the copy and exposes the memory of the
 * section itself. An icon is put together from two such reads, its colours and its mask.
 */
#include "gui/gdi/win32/SystemBitmaps.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "gui/raster/MPalettedBitmap.h"

#include <algorithm>
#include <cstring>

namespace {

// Rows of MColor, from top to bottom.
BITMAPINFO Describe(MSize size)
{
    BITMAPINFO info = {};
    info.bmiHeader.biSize = sizeof info.bmiHeader;
    info.bmiHeader.biWidth = size.width;
    // A negative height declares that the top row comes first. With a positive one Windows would
    // take the rows as bottom-up and show the picture upside down.
    info.bmiHeader.biHeight = -size.height;
    info.bmiHeader.biPlanes = 1;
    info.bmiHeader.biBitCount = 32;
    return info;
}

// Windows begins every row at a multiple of four bytes.
MSysBitmap CreateSection(const BITMAPINFO& info, const void* rows)
{
    void* memory = nullptr;
    MSysBitmap section(CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &memory, nullptr, 0));
    if (section.IsEmpty() || memory == nullptr)
        return {};
    const auto [width, height] = section.GetSize();
    const std::size_t rowSize = std::size_t(width) * info.bmiHeader.biBitCount / 8;
    // The source rows are packed, those of the section are padded. An 8-bit picture of width 5 has
    // a rowSize of 5 but a stride of 8; at 32 bits the two are equal.
    const std::size_t stride = (rowSize + 3) / 4 * 4;
    for (int y = 0; y < height; ++y)
        std::memcpy(static_cast<char*>(memory) + y * stride, static_cast<const char*>(rows) + y * rowSize, rowSize);
    return section;
}

} // namespace

void CopyToScreen(HDC screen, const MBitmap& picture, const MRect& area)
{
    const MRect part = area.Intersected(picture.GetRect());
    if (part.IsEmpty())
        return;
    // As a picture of just these rows: drivers don't agree on the end from which a first row is counted.
    const BITMAPINFO rows = Describe({ picture.GetWidth(), part.height });
    // The rows handed over begin at part.top but keep the full width of the picture, hence the
    // source x of part.left and the source y of 0. Picture and screen share their coordinates.
    SetDIBitsToDevice(screen, part.left, part.top, part.width, part.height, part.left, 0, 0, part.height,
        picture.GetRow(part.top), &rows, DIB_RGB_COLORS);
}

MSysBitmap GetSystemBitmap(const MBitmap& picture)
{
    MSysBitmap copy = CreateSection(Describe(picture.GetSize()), picture.GetPixels().data());
    copy.clip = picture.GetClipRect();
    return copy;
}

MSysBitmap GetSystemBitmap(const MPalettedBitmap& picture)
{
    // MColor has the bytes of an RGBQUAD.
    struct {
        BITMAPINFOHEADER header;
        MPalettedBitmap::Palette colors;
    } info = { Describe(picture.GetSize()).bmiHeader, picture.palette };
    info.header.biBitCount = 8;
    info.header.biClrUsed = static_cast<DWORD>(info.colors.size());
    // A BITMAPINFO has room for only one colour, so header and palette are copied into an array of
    // them that is large enough. The extra element makes up for the remainder that the division
    // drops.
    BITMAPINFO described[sizeof info / sizeof(BITMAPINFO) + 1];
    std::memcpy(described, &info, sizeof info);
    return CreateSection(described[0], picture.GetRow(0));
}

MSysBitmap GetSystemBitmapWithAlpha(const MBitmap& picture)
{
    MBitmap multiplied = picture;
    // The shift divides by 256: a channel of 200 with an alpha of 128 becomes 100. No channel can
    // exceed its pixel's alpha afterwards, which premultiplied pixels require.
    for (MColor& pixel : multiplied.GetPixels())
        for (std::uint8_t* channel : { &pixel.blue, &pixel.green, &pixel.red })
            *channel = static_cast<std::uint8_t>(*channel * pixel.alpha >> 8);
    MSysBitmap copy = GetSystemBitmap(multiplied);
    if (copy.IsEmpty())
        throw MException(Translate("Could not create system bitmap with alpha."));
    return copy;
}

MDirectBitmap::MDirectBitmap(MSize size)
{
    // An empty size is no error: bitmap and pixels just stay empty.
    if (size.IsEmpty())
        return;
    const BITMAPINFO info = Describe(size);
    void* memory = nullptr;
    bitmap = MSysBitmap(CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &memory, nullptr, 0));
    if (bitmap.IsEmpty() || memory == nullptr)
        throw MException(Translate("Could not create system bitmap with direct access."));
    // Rows of 32-bit pixels need no padding, so one span without gaps covers the whole picture.
    pixels = { static_cast<MColor*>(memory), std::size_t(size.width) * size.height };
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
    // Released before the result is checked, so that a failed read doesn't leak the device
    // context.
    ReleaseDC(nullptr, screen);
    if (rows == 0)
        return {};

    // Many GDI bitmaps leave the alpha byte at 0, which would make the whole picture invisible. A
    // single pixel with another alpha is enough for all of them to be kept as they are.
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
    // GetIconInfo creates both bitmaps for the caller, who has to delete them; these two objects
    // take them over.
    const MSysBitmap colorBitmap(parts.hbmColor), maskBitmap(parts.hbmMask);
    MBitmap picture = FromSystemBitmap(colorBitmap.Get());
    const MBitmap mask = FromSystemBitmap(maskBitmap.Get()); // white where the icon is transparent
    // When either conversion came back empty, so is the overlap, and the loop changes nothing.
    const MRect both = picture.GetRect().Intersected(mask.GetRect());
    for (int y = 0; y < both.height; ++y)
        for (int x = 0; x < both.width; ++x)
            if (mask.At(x, y).red != 0)
                picture.At(x, y).alpha = 0;
    return picture;
}
