/*
 * Paints rectangles, and recolours the pixels that a bitmap already has. Filling and outlining go
 * through an MInk made for the one call, while tinting a line and changing the contrast work out
 * each pixel from its old value in ChangePixels. That helper cuts the area to the clip of the
 * target, so its callers may pass places outside.
 */
#include "gui/raster/Blend.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MInk.h"

namespace {

template <typename Change>
void ChangePixels(MBitmap& target, const MRect& rect, Change change)
{
    const MRect area = rect.Intersected(target.GetClipRect());
    for (int y = area.top; y <= area.Bottom(); ++y)
        for (MColor& pixel : std::span(&target.At(area.left, y), area.width))
            pixel = change(pixel);
}

// The ends may come in either order, and both are tinted. The alpha of the result is replaced by
// storedAlpha.
void Modulate(MBitmap& target, MPoint from, MPoint to, MColor color, std::uint8_t storedAlpha)
{
    // Cut first: the distance between the ends may not fit into a rectangle.
    const MRect& clip = target.GetClipRect();
    // Cutting to one pixel beyond the clip keeps a line outside it outside: with columns 0 to 99
    // in the clip, 150 becomes 100 and is dropped later, where a cut to 99 would tint the last
    // column.
    const auto cutX = [&](int x) { return std::clamp(x, clip.left - 1, clip.Right() + 1); };
    const auto cutY = [&](int y) { return std::clamp(y, clip.top - 1, clip.Bottom() + 1); };
    const MRect span = MRect{ cutX(from.x), cutY(from.y), 1, 1 }.United({ cutX(to.x), cutY(to.y), 1, 1 });
    ChangePixels(
        target, span, [&](MColor old) { return Blend<MColorOp::Modulate>(old, color, 255).WithAlpha(storedAlpha); });
}

} // namespace

void MBitmapRaster::FillRectangle(MBitmap& target, const MRect& rect, MColor color, MColorOp mode)
{
    MInk(target, color, mode).Fill(rect);
}

void MBitmapRaster::Rectangle(MBitmap& target, const MRect& rect, MColor color, MColorOp mode)
{
    const MInk ink(target, color, mode);
    // The rows take the corners, and the columns below leave them out.
    for (const int y : { rect.top, rect.Bottom() })
        ink.Row(y, std::min(rect.left, rect.Right()), std::max(rect.left, rect.Right()));
    for (const int x : { rect.left, rect.Right() })
        ink.Column(x, rect.top + 1, rect.Bottom() - 1);
}

void MBitmapRaster::ModulateRow(MBitmap& target, int x1, int y, int x2, MColor color, std::uint8_t storedAlpha)
{
    Modulate(target, { x1, y }, { x2, y }, color, storedAlpha);
}

void MBitmapRaster::ModulateColumn(MBitmap& target, int x, int y1, int y2, MColor color, std::uint8_t storedAlpha)
{
    Modulate(target, { x, y1 }, { x, y2 }, color, storedAlpha);
}

void MBitmapRaster::ChangeContrastBrightness(MBitmap& target, int contrast, int brightness)
{
    const auto change = [&](int channel) {
        // The sum is taken in 64 bits, so a large brightness can't overflow before the clamp: 200
        // + 100 gives 255.
        const std::int64_t changed = std::int64_t(ScaleContrast(channel, contrast)) + brightness;
        return static_cast<std::uint8_t>(std::clamp<std::int64_t>(changed, 0, 255));
    };
    ChangePixels(target, target.GetRect(), [&](MColor old) {
        return MColor{ change(old.blue), change(old.green), change(old.red), old.alpha };
    });
}
