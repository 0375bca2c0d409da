#include "gui/window/win32/MWin32Cursor.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "gui/gdi/win32/SystemBitmaps.h"

#include <algorithm>

namespace {

HCURSOR GetArrow()
{
    return LoadCursorW(nullptr, IDC_ARROW);
}

HCURSOR CreateSystemCursor(const MCursor& cursor)
{
    if (cursor.image.IsEmpty())
        return CopyIcon(GetArrow());

    // The mask has one bit for each pixel, set where the screen shows through, in rows of whole 16-bit words.
    MBitmap colors = cursor.image;
    const auto [width, height] = colors.GetSize();
    const int maskRow = (width + 15) / 16 * 2;
    std::vector<std::uint8_t> mask(maskRow * height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            MColor& pixel = colors.At(x, y);
            const bool isShown = pixel.alpha >= cursor.minimalAlpha;
            pixel = isShown ? pixel.WithAlpha(255) : MColor();
            mask[y * maskRow + x / 8] |= isShown ? 0 : 0x80 >> x % 8;
        }

    const MSysBitmap maskBitmap(CreateBitmap(width, height, 1, 1, mask.data()));
    const MSysBitmap colorBitmap(CreateBitmap(width, height, 1, 32, colors.GetRow(0)));
    ICONINFO parts = { .fIcon = FALSE,
        .xHotspot = static_cast<DWORD>(cursor.hotSpot.x),
        .yHotspot = static_cast<DWORD>(cursor.hotSpot.y),
        .hbmMask = maskBitmap.Get(),
        .hbmColor = colorBitmap.Get() };
    return CreateIconIndirect(&parts);
}

} // namespace

MWin32Cursor::MWin32Cursor(const MCursor& cursor)
    : source(cursor)
    , handle(CreateSystemCursor(cursor))
{
    if (handle == nullptr)
        throw MException(Translate("Could not create system cursor."));
}

MWin32Cursor::~MWin32Cursor()
{
    // The cursor that is being shown can't be destroyed.
    if (::GetCursor() == handle)
        ::SetCursor(GetArrow());
    DestroyCursor(handle);
}

bool MWin32Cursor::IsMadeFrom(const MCursor& cursor) const
{
    return cursor.hotSpot == source.hotSpot && cursor.minimalAlpha == source.minimalAlpha
        && std::ranges::equal(cursor.image.GetPixels(), source.image.GetPixels());
}
