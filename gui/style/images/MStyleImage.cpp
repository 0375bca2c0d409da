#include "gui/style/images/MStyleImage.h"

#include "gui/raster/Blend.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/style/definition/Attributes.h"

namespace {

void ApplyModifiers(MBitmap& bitmap, const MXMLElement& element)
{
    const auto contrast = float(ReadNumber(element, "changecontrast", 1));
    const auto brightness = float(ReadNumber(element, "changebrightness"));
    if (contrast != 1 || brightness != 0)
        MBitmapRaster::ChangeContrastBrightness(bitmap, int(contrast * 255), int(brightness * 255));

    const auto offset = float(ReadNumber(element, "changesaturation"));
    const auto factor = float(ReadNumber(element, "multiplysaturation", 1));
    if (offset != 0 || factor != 1)
        bitmap.ChangeSaturation(int(offset), factor);
}

bool IsOneColor(const MBitmap& bitmap, const MRect& part)
{
    for (int y = part.top; y <= part.Bottom(); ++y)
        for (int x = part.left; x <= part.Right(); ++x)
            if (bitmap.At(x, y) != bitmap.At(part.left, part.top))
                return false;
    return true;
}

// Darkens a fill as a picture's pixels are darkened when they are drawn, by one level; side by side the two would
// otherwise show a seam.
MColor AsInPicture(MColor color)
{
    if (color.alpha == 255)
        for (std::uint8_t* channel : { &color.red, &color.green, &color.blue })
            *channel = std::uint8_t(*channel * 255 >> 8);
    return color;
}

// Column and row count from 0 to 2.
MRect GetNinth(const MRect& whole, MSize corner, int column, int row)
{
    const int lefts[] = { 0, corner.width, whole.width - corner.width, whole.width };
    const int tops[] = { 0, corner.height, whole.height - corner.height, whole.height };
    return { whole.left + lefts[column], whole.top + tops[row], lefts[column + 1] - lefts[column],
        tops[row + 1] - tops[row] };
}

} // namespace

MStyleImage::MStyleImage(const MXMLElement& element, const MStyleSource& source, const MImageLayout& defaults)
    : layout(defaults)
{
    layout.Read(element);
    const MString id = element.GetRequiredAttribute("id");
    const bool sliced = layout.corner.width > 0 || layout.corner.height > 0;
    bitmap = sliced ? source.LoadFrame(id) : source.LoadPicture(id);
    ApplyModifiers(bitmap, element);
    layout.Colorize(bitmap, source.GetTintColors());

    const int zoom = source.GetScale().GetFrameZoom();
    const MSize corner = MSize{ layout.corner.width * zoom, layout.corner.height * zoom }.AtLeast({});
    layout.minimalSize = layout.minimalSize.AtLeast(corner + corner + MSize{ 1, 1 });
    layout.corner = corner.AtMost({ bitmap.GetWidth() / 2, bitmap.GetHeight() / 2 });
}

void MStyleImage::DrawSliced(MDrawer& drawer, const MRect& area, std::uint8_t alpha, MColorOp op) const
{
    if (area.Size() == bitmap.GetSize())
        return drawer.BitBlt(area, bitmap, {}, alpha, op);

    const MRect clip = drawer.GetClipRect();
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const MRect from = GetNinth(bitmap.GetRect(), layout.corner, column, row);
            const MRect to = GetNinth(area, layout.corner, column, row);
            if (from.IsEmpty() || !to.Intersects(clip))
                continue;
            if (column != 1 && row != 1) {
                drawer.BitBlt(to, bitmap, from.Position(), alpha, op);
            } else if (op == MColorOp::Alphablend && IsOneColor(bitmap, from)) {
                // The inside of a panel or graph is most of a window, and filling is far quicker than stretching.
                if (const MColor color = Faded(bitmap.At(from.left, from.top), alpha); color.alpha != 0)
                    drawer.FillRectangle(to, AsInPicture(color));
            } else {
                const MBitmapFill edgeFill = row != 1 ? layout.horizontalFill : layout.verticalFill;
                drawer.DrawBitmapFill(to, bitmap, from, column == row ? layout.centerFill : edgeFill, alpha, op);
            }
        }
}
