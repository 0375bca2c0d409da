#include "gui/draw/MDrawer.h"

#include "core/MException.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MBitmap.h"
#include "gui/raster/PixelRuns.h"

namespace {

[[noreturn]] void ThrowNoStyle()
{
    throw MException("This drawer has no style.", MException::NotImplemented);
}

// Cuts the destination into tiles of that size; the last ones are smaller.
template <typename Draw>
void ForEachTile(const MRect& destination, MSize tile, Draw draw)
{
    if (tile.IsEmpty())
        return;
    for (int y = destination.top; y <= destination.Bottom(); y += tile.height)
        for (int x = destination.left; x <= destination.Right(); x += tile.width)
            draw(MRect::At({ x, y }, tile).Intersected(destination));
}

// Shrinks a size to fit, keeping its aspect ratio. Ratios are measured between the centres of the outermost pixels.
MSize ShrinkToFit(MSize size, MSize room)
{
    if (size.width <= room.width && size.height <= room.height)
        return size;
    const std::int64_t across = size.width - 1, down = size.height - 1;
    if ((room.height - 1) * across < (room.width - 1) * down)
        return { static_cast<int>((room.height - 1) * across / down) + 1, room.height };
    return { room.width, static_cast<int>((room.width - 1) * down / across) + 1 };
}

MRect Place(MSize size, const MRect& area, MPlacement placement)
{
    using enum MPlacement;
    if (Has(placement, FullWidth))
        size.width = area.width;
    if (Has(placement, FullHeight))
        size.height = area.height;
    const auto indent = [&](int spare, MPlacement atStart, MPlacement atEnd) {
        return Has(placement, atStart) ? 0 : Has(placement, atEnd) ? spare : spare / 2;
    };
    const MSize spare = area.Size() - size;
    return MRect::At(
        area.Position() + MPoint{ indent(spare.width, Left, Right), indent(spare.height, Top, Bottom) }, size);
}

} // namespace

const MBitmap& MDrawer::GetIcon(MStdIcon) const
{
    ThrowNoStyle();
}

const MBitmap& MDrawer::GetBitmap(MStdBitmap) const
{
    ThrowNoStyle();
}

const MFont& MDrawer::GetFont(MStdFont) const
{
    ThrowNoStyle();
}

MColor MDrawer::GetColor(MStdColor) const
{
    ThrowNoStyle();
}

int MDrawer::GetMetric(MLayoutSpace) const
{
    ThrowNoStyle();
}

int MDrawer::GetEnabledAlpha() const
{
    ThrowNoStyle();
}

int MDrawer::ResizeX(int) const
{
    ThrowNoStyle();
}

int MDrawer::ResizeY(int) const
{
    ThrowNoStyle();
}

MDrawState MDrawer::GetState() const
{
    ThrowNoStyle();
}

void MDrawer::SetState(MDrawState)
{
    ThrowNoStyle();
}

void MDrawer::PatBlt(const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    ForEachTile(
        destination, part.Size(), [&](const MRect& tile) { BitBlt(tile, source, part.Position(), alpha, mode); });
}

void MDrawer::StretchBltH(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    ForEachTile(destination, { destination.width, part.height }, [&](const MRect& band) {
        StretchBlt(band, source, MRect::At(part.Position(), { part.width, band.height }), alpha, mode);
    });
}

void MDrawer::StretchBltV(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    ForEachTile(destination, { part.width, destination.height }, [&](const MRect& band) {
        StretchBlt(band, source, MRect::At(part.Position(), { band.width, part.height }), alpha, mode);
    });
}

void MDrawer::DrawBitmapFill(
    const MRect& destination, const MBitmap& source, const MRect& part, MBitmapFill fill, Alpha alpha, MColorOp mode)
{
    if (source.IsEmpty())
        return;
    switch (fill) {
    case MBitmapFill::Stretch:
        return StretchBlt(destination, source, part, alpha, mode);
    case MBitmapFill::HorizontalPattern:
        return StretchBltV(destination, source, part, alpha, mode);
    case MBitmapFill::VerticalPattern:
        return StretchBltH(destination, source, part, alpha, mode);
    case MBitmapFill::Pattern:
        return PatBlt(destination, source, part, alpha, mode);
    case MBitmapFill::None:
        break;
    }
    throw MException("Invalid bitmap layout flags specified for processing.");
}

void MDrawer::AlignedStretchBlt(const MRect& destination, const MBitmap& source, const MRect& part,
    MPlacement placement, Alpha alpha, MColorOp mode)
{
    if (std::min({ part.width, part.height, destination.width, destination.height }) < 2)
        return;
    const MRect placed = Place(ShrinkToFit(part.Size(), destination.Size()), destination, placement);
    if (placed.Size() == part.Size())
        BitBlt(placed, source, part.Position(), alpha, mode);
    else
        StretchBlt(placed, source, part, alpha, mode);
}

void MDrawer::PolyLine(std::span<const MPoint> points, MColor color, MColorOp mode)
{
    if (points.empty() || !IsDrawingMode(mode))
        return;
    MoveTo(points.front());
    for (const MPoint point : points.subspan(1))
        LineTo(point, color, mode);
}

void MDrawer::FillRectangleGradient(
    const MRect& rect, MColor first, MColor last, MGradientDirection direction, MColorOp mode)
{
    const auto colorAt = [&](std::int64_t line, int count) {
        const int weight = static_cast<int>(line * 255 / std::max(count - 1, 1));
        return Mix(first, last, weight).WithAlpha(Mix(first.alpha, last.alpha, weight));
    };
    const MRect area = rect.Intersected(GetClipRect());
    if (direction == MGradientDirection::LeftToRight)
        for (int x = area.left; x <= area.Right(); ++x)
            FillRectangle({ x, area.top, 1, area.height }, colorAt(x - rect.left, rect.width), mode);
    else
        for (int y = area.top; y <= area.Bottom(); ++y)
            FillRectangle({ area.left, y, area.width, 1 }, colorAt(y - rect.top, rect.height), mode);
}
