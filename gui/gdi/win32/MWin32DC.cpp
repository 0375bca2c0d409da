#include "gui/gdi/win32/MWin32DC.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "gui/gdi/win32/GDIValues.h"
#include "gui/gdi/win32/MSysBitmap.h"
#include "gui/gdi/win32/MWin32Region.h"

#include <vector>

static void RequireObject(const MGDIObject& object)
{
    if (object.IsEmpty())
        throw MException(Translate("Not initialized GDI object specified to select."));
}

void CheckGDI(bool succeeded)
{
    if (!succeeded)
        throw MException(Translate("GDI operation error."), MException::DrawingFailure);
}

MWin32DC::MWin32DC(HDC context, MGDIObject::Ownership ownership)
    : handle(context, ownership == MGDIObject::Ownership::Owned ? Release(DeleteDC) : Release([](HDC) {}))
{
}

MWin32DC::MWin32DC(HDC made, Release release, const char* failure)
    : handle(made, std::move(release))
{
    if (made == nullptr)
        throw MException(Translate(failure));
}

MWin32DC MWin32DC::CreateCompatible()
{
    return { CreateCompatibleDC(nullptr), DeleteDC, "Could not create device context compatible with desktop." };
}

MWin32DC MWin32DC::CreateCompatible(const MWin32DC& other)
{
    return { CreateCompatibleDC(other.Get()), DeleteDC, "Could not close a device context." };
}

MWin32DC MWin32DC::ForWindow(HWND window)
{
    return { GetDC(window), [=](HDC context) { ReleaseDC(window, context); },
        "Could not create device context for a window." };
}

MWin32DC MWin32DC::ForSystemBitmap(const MSysBitmap& bitmap)
{
    MWin32DC context = CreateCompatible();
    context.Select(bitmap);
    if (bitmap.clip != MRect::OfSize(bitmap.GetSize()))
        context.SelectClipRegion(MWin32Region(bitmap.clip.IsEmpty() ? MRect() : bitmap.clip));
    return context;
}

void MWin32DC::Select(const MGDIObject& object)
{
    RequireObject(object);
    const HGDIOBJ replaced = SelectObject(Get(), object.handle);
    CheckGDI(replaced != nullptr && replaced != HGDI_ERROR);
    object.replaced = replaced;
}

void MWin32DC::Deselect(const MGDIObject& object)
{
    RequireObject(object);
    if (object.replaced != nullptr)
        SelectObject(Get(), object.replaced);
}

void MWin32DC::SelectClipRegion(const MWin32Region& region)
{
    if (region.IsEmpty())
        throw MException(Translate("Not initialized clipping region specified to select."));
    CheckGDI(SelectClipRgn(Get(), region.Get()) != ERROR);
}

void MWin32DC::Rectangle(const MRect& area)
{
    const auto [left, top, right, bottom] = ToRECT(area);
    CheckGDI(::Rectangle(Get(), left, top, right, bottom));
}

void MWin32DC::RoundRect(const MRect& area, MSize corner)
{
    const auto [left, top, right, bottom] = ToRECT(area);
    CheckGDI(::RoundRect(Get(), left, top, right, bottom, corner.width, corner.height));
}

void MWin32DC::Ellipse(const MRect& area)
{
    const auto [left, top, right, bottom] = ToRECT(area);
    CheckGDI(::Ellipse(Get(), left, top, right, bottom));
}

void MWin32DC::Polygon(std::span<const MPoint> points)
{
    std::vector<POINT> corners;
    for (const MPoint point : points)
        corners.push_back({ point.x, point.y });
    CheckGDI(::Polygon(Get(), corners.data(), static_cast<int>(corners.size())));
}

void MWin32DC::DrawFocusRect(const MRect& area)
{
    const RECT outline = ToRECT(area);
    CheckGDI(::DrawFocusRect(Get(), &outline));
}

void MWin32DC::BitBlt(const MRect& area, const MWin32DC& source, MPoint from, DWORD operation)
{
    CheckGDI(::BitBlt(Get(), area.left, area.top, area.width, area.height, source.Get(), from.x, from.y, operation));
}

void MWin32DC::StretchBlt(const MRect& area, const MWin32DC& source, const MRect& part, DWORD operation)
{
    CheckGDI(::StretchBlt(Get(), area.left, area.top, area.width, area.height, source.Get(), part.left, part.top,
        part.width, part.height, operation));
}

void MWin32DC::AlphaBlend(const MRect& area, const MWin32DC& source, const MRect& part, Opacity opacity)
{
    if (area.IsEmpty())
        return;
    const BLENDFUNCTION blend = { AC_SRC_OVER, 0, opacity.alpha, BYTE(opacity.usesSourceAlpha ? AC_SRC_ALPHA : 0) };
    CheckGDI(GdiAlphaBlend(Get(), area.left, area.top, area.width, area.height, source.Get(), part.left, part.top,
        part.width, part.height, blend));
}

void MWin32DC::TilePattern(const MRect& area, const MWin32DC& source, const MRect& part, Opacity opacity)
{
    if (part.IsEmpty())
        return;
    for (int top = area.top; top <= area.Bottom(); top += part.height)
        for (int left = area.left; left <= area.Right(); left += part.width) {
            const MRect tile = MRect::At({ left, top }, part.Size()).Intersected(area);
            AlphaBlend(tile, source, MRect::At(part.Position(), tile.Size()), opacity);
        }
}
