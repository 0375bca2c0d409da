/*
 * Manages a picture's memory and changes its pixels in place. Size, clip rectangle, kind and
 * pixels have to agree, so Create and the move assignment replace them together. The colour
 * changes walk the pixel vector directly and ignore the clip rectangle, while CopyRectFrom
 * respects it. Resize leaves the scaling to MBitmapRaster and then moves the result in.
 */
#include "gui/raster/MBitmap.h"

#include "core/MException.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/MTransfer.h"
#include "gui/raster/RowKernels.h"

#include <cmath>
#include <cstring>
#include <utility>

namespace {

constexpr std::int64_t maximalPixelCount = 1 << 28; // a gigabyte

std::vector<MColor> AllocatePixels(MSize size)
{
    // Multiplied in 64 bits, as 65536 by 65536 would overflow an int before the limit is checked.
    const std::int64_t count = std::int64_t(size.width) * size.height;
    try {
        if (count <= maximalPixelCount)
            return std::vector<MColor>(count);
    } catch (const std::bad_alloc&) {
    }
    throw MException("Could not create system bitmap with direct access.");
}

} // namespace

// A defaulted move would empty the other bitmap's pixels but leave its size and clip rectangle,
// and its row pointers would then lead nowhere.
MBitmap& MBitmap::operator=(MBitmap&& other) noexcept
{
    size = std::exchange(other.size, {});
    clip = std::exchange(other.clip, {});
    kind = std::exchange(other.kind, Kind::Image);
    pixels = std::exchange(other.pixels, {});
    return *this;
}

void MBitmap::Create(MSize newSize, Kind newKind)
{
    if (newSize == size)
        return;
    // Freed before allocating, so the old and the new pixels never take up memory together.
    Free();
    if (newSize.IsEmpty())
        return;
    pixels = AllocatePixels(newSize);
    size = newSize;
    kind = newKind;
    // Needs the new size, so it comes after it.
    ResetClipping();
}

void MBitmap::Resize(MSize newSize)
{
    if (newSize == size || newSize == MSize{})
        return;
    MBitmap scaled(newSize, Kind::Surface);
    MBitmapRaster::StretchBlt(scaled, scaled.GetRect(), *this, GetRect(), 255, MColorOp::Copy);
    *this = std::move(scaled);
}

MRect MBitmap::CopyRectFrom(const MRect& destination, const MBitmap& source, MPoint from)
{
    // With a destination at 10, `from` at 3 and the clip rectangle starting at 15, the shift is 7:
    // the area starts at 15 and the source at 8.
    const auto [area, start] = MTransfer::Clip(destination, clip, from, source.size);
    for (int row = 0; row < area.height; ++row)
        std::memmove(&At(area.left, area.top + row), &source.At(start.x, start.y + row), area.width * sizeof(MColor));
    return area;
}

void MBitmap::Fill(MColor color)
{
    FillRow(pixels.data(), static_cast<int>(pixels.size()), color);
}

void MBitmap::FlipVertical()
{
    // Half the height is enough, as each step places two rows. Of 5 rows, 0 and 4 change places,
    // then 1 and 3; row 2 stays.
    for (int y = 0; y < size.height / 2; ++y)
        std::swap_ranges(GetRow(y), GetRow(y + 1), GetRow(size.height - 1 - y));
}

void MBitmap::Blur(float amount)
{
    const int weight = static_cast<int>(amount * 255) & 255;
    // In place: the neighbours above and to the left are blurred already.
    for (int y = 1; y < size.height - 1; ++y)
        for (int x = 1; x < size.width - 1; ++x)
            for (const auto channel : { &MColor::blue, &MColor::green, &MColor::red, &MColor::alpha }) {
                // Each neighbour is divided before adding, so four at 255 give 4 * 63 = 252. The
                // outermost rows and columns lack a neighbour and are left out.
                const int around = At(x, y - 1).*channel / 4 + At(x, y + 1).*channel / 4 + At(x - 1, y).*channel / 4
                    + At(x + 1, y).*channel / 4;
                At(x, y).*channel = Mix(At(x, y).*channel, around, weight);
            }
}

void MBitmap::ApplyColorModifier(MColor color)
{
    for (MColor& pixel : pixels)
        pixel = Blend<MColorOp::Color>(pixel, color, 255);
}

void MBitmap::ApplyColorModifierWithSaturation(MColor color)
{
    const MColor::HSV tint = color.ToHSV();
    for (MColor& pixel : pixels)
        pixel = Mix(pixel, MColor::FromHSV({ tint.hue, tint.saturation, GetBrightness(pixel) }), color.alpha);
}

void MBitmap::ChangeSaturation(int offset, float factor)
{
    for (MColor& pixel : pixels) {
        MColor::HSV hsv = pixel.ToHSV();
        // A saturation of 100 with factor 1.5 and offset 20 becomes 170. The sum stays a double
        // until it is clamped, because casting a value outside the byte's range is undefined.
        const double saturation = std::trunc(double(hsv.saturation * factor)) + offset;
        hsv.saturation = saturation > 0 ? static_cast<std::uint8_t>(std::min(saturation, 255.0)) : 0;
        pixel = MColor::FromHSV(hsv, pixel.alpha);
    }
}
