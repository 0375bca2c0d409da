#pragma once

#include "gui/gdi/win32/MGDIObject.h"
#include "values/geometry/MRect.h"

#include <functional>
#include <memory>
#include <span>

class MSysBitmap;
class MWin32Region;

// Raises when a call of GDI has failed.
void CheckGDI(bool succeeded);

// A device context: lets Windows draw on the screen or into one of its bitmaps. Everything raises when it fails.
class MWin32DC {
public:
    MWin32DC(HDC context, MGDIObject::Ownership ownership);
    // In memory, with pixels like those of the desktop or of another context.
    static MWin32DC CreateCompatible();
    static MWin32DC CreateCompatible(const MWin32DC& other);
    // The whole screen for null.
    static MWin32DC ForWindow(HWND window);
    // Draws into the bitmap, which outlives it.
    static MWin32DC ForSystemBitmap(const MSysBitmap& bitmap);

    HDC Get() const { return handle.get(); }

    // Deselect gives the context back what it held before, so that the object can be deleted.
    void Select(const MGDIObject& object);
    void Deselect(const MGDIObject& object);
    void SelectClipRegion(const MWin32Region& region);

    // With the selected pen and brush.
    void Rectangle(const MRect& area);
    void RoundRect(const MRect& area, MSize corner);
    void Ellipse(const MRect& area);
    void Polygon(std::span<const MPoint> points);
    // Inverts a dotted outline.
    void DrawFocusRect(const MRect& area);

    void BitBlt(const MRect& area, const MWin32DC& source, MPoint from, DWORD operation = SRCCOPY);
    void StretchBlt(const MRect& area, const MWin32DC& source, const MRect& part, DWORD operation = SRCCOPY);

    struct Opacity {
        std::uint8_t alpha = 255;
        bool usesSourceAlpha = true; // of a bitmap from GetSystemBitmapWithAlpha
    };
    void AlphaBlend(const MRect& area, const MWin32DC& source, const MRect& part, Opacity opacity);
    // Repeats the part from the top left corner of the area on.
    void TilePattern(const MRect& area, const MWin32DC& source, const MRect& part, Opacity opacity);

private:
    using Release = std::function<void(HDC)>;
    MWin32DC(HDC made, Release release, const char* failure);

    std::unique_ptr<std::remove_pointer_t<HDC>, Release> handle;
};
