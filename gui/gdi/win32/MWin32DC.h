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

// A GDI device context, which draws on the screen or into an MSysBitmap. Every operation raises when it fails.
class MWin32DC {
public:
    MWin32DC(HDC context, MGDIObject::Ownership ownership);
    // These make a memory context with the pixel format of the desktop, or of another context.
    static MWin32DC CreateCompatible();
    static MWin32DC CreateCompatible(const MWin32DC& other);
    // Makes a context for a window, or with null for the whole screen.
    static MWin32DC ForWindow(HWND window);
    // Makes a context that draws into the bitmap, which has to outlive it.
    static MWin32DC ForSystemBitmap(const MSysBitmap& bitmap);

    HDC Get() const { return handle.get(); }

    // Deselect restores the object that was selected before, so that the given one can be deleted.
    void Select(const MGDIObject& object);
    void Deselect(const MGDIObject& object);
    void SelectClipRegion(const MWin32Region& region);

    // These draw a shape, outlined with the selected pen and filled with the selected brush.
    void Rectangle(const MRect& area);
    void RoundRect(const MRect& area, MSize corner);
    void Ellipse(const MRect& area);
    void Polygon(std::span<const MPoint> points);
    // Draws a dotted outline by inverting pixels, so a second call removes it.
    void DrawFocusRect(const MRect& area);

    void BitBlt(const MRect& area, const MWin32DC& source, MPoint from, DWORD operation = SRCCOPY);
    void StretchBlt(const MRect& area, const MWin32DC& source, const MRect& part, DWORD operation = SRCCOPY);

    struct Opacity {
        std::uint8_t alpha = 255;
        bool usesSourceAlpha = true; // needs a source from GetSystemBitmapWithAlpha
    };
    void AlphaBlend(const MRect& area, const MWin32DC& source, const MRect& part, Opacity opacity);
    // Tiles the area with a part of the source, starting at the area's top left corner.
    void TilePattern(const MRect& area, const MWin32DC& source, const MRect& part, Opacity opacity);

private:
    using Release = std::function<void(HDC)>;
    MWin32DC(HDC made, Release release, const char* failure);

    std::unique_ptr<std::remove_pointer_t<HDC>, Release> handle;
};
