#include "core/MException.h"
#include "gui/gdi/win32/MWin32Brush.h"
#include "gui/gdi/win32/MWin32DC.h"
#include "gui/gdi/win32/MWin32Pen.h"
#include "gui/gdi/win32/MWin32Region.h"
#include "gui/gdi/win32/SystemBitmaps.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/raster/MPalettedBitmap.h"

#include <gtest/gtest.h>

namespace {

constexpr MColor red = MColor::FromRGB(0xFF0000), blue = MColor::FromRGB(0x0000FF);

// A letter for each pixel, and a blank after each row.
std::string Spell(const MSysBitmap& bitmap)
{
    GdiFlush();
    const MBitmap picture = FromSystemBitmap(bitmap.Get());
    std::string letters;
    for (int y = 0; y < picture.GetHeight(); ++y, letters += ' ')
        for (int x = 0; x < picture.GetWidth(); ++x)
            letters += picture.At(x, y).red > 200 ? 'r' : picture.At(x, y).blue > 200 ? 'b' : '.';
    return letters;
}

} // namespace

TEST(SystemBitmaps, AreOpaqueUnlessTheyHaveAnyAlpha)
{
    for (const std::uint32_t second : { 0x00445566u, 0x80445566u }) {
        const std::uint32_t pixels[] = { 0x00112233, second };
        const MBitmap read = FromSystemBitmap(MSysBitmap(CreateBitmap(1, 2, 1, 32, pixels)).Get());
        ASSERT_EQ(read.GetHeight(), 2);
        EXPECT_EQ(read.At(0, 0).ToARGB(), second >> 24 ? 0x00112233 : 0xFF112233);
    }
    EXPECT_TRUE(FromSystemBitmap(nullptr).IsEmpty());
    EXPECT_TRUE(FromIcon(nullptr).IsEmpty());
}

TEST(SystemBitmaps, TakePalettesAndMultiplyByAlpha)
{
    MPalettedBitmap paletted({ 3, 2 }, { MColor(), red, blue });
    paletted.GetRow(0)[2] = 1;
    paletted.GetRow(1)[0] = 2;
    EXPECT_EQ(Spell(GetSystemBitmap(paletted)), "..r b.. ") << "rows are padded";

    MBitmap picture({ 2, 1 });
    picture.At(0, 0) = MColor::FromARGB(0xFFFFFFFF);
    picture.At(1, 0) = MColor::FromARGB(0x00FFFFFF);
    const MBitmap multiplied = FromSystemBitmap(GetSystemBitmapWithAlpha(picture).Get());
    EXPECT_EQ(multiplied.At(0, 0).ToARGB(), 0xFFFEFEFE);
    EXPECT_EQ(multiplied.At(1, 0).ToARGB(), 0u);
    EXPECT_TRUE(GetSystemBitmap(MBitmap()).IsEmpty());
    EXPECT_THROW(GetSystemBitmapWithAlpha(MBitmap()), MException);
}

TEST(SystemBitmaps, MayShareTheirPixels)
{
    const MDirectBitmap shared({ 2, 1 });
    shared.pixels[0] = red;
    MWin32DC context = MWin32DC::ForSystemBitmap(shared.bitmap);
    context.BitBlt({ 1, 0, 1, 1 }, context, {});
    GdiFlush();
    EXPECT_EQ(shared.pixels[1].red, 255);
    EXPECT_THROW(MDirectBitmap({ 1 << 20, 1 << 20 }), MException);
}

TEST(DeviceContext, DrawsUpToTheLastPixelOfAnAreaAndWithinTheClipRectangle)
{
    MBitmap tile({ 2, 2 });
    tile.At(0, 0) = red;
    tile.At(1, 1) = blue;
    const MSysBitmap tileCopy = GetSystemBitmapWithAlpha(tile);
    const MWin32DC source = MWin32DC::ForSystemBitmap(tileCopy);
    static constexpr MRect area = { 1, 0, 3, 3 }, all = { 0, 0, 5, 3 }, part = { 0, 0, 2, 2 };
    static constexpr MPoint corners[] = { { 1, 0 }, { 3, 0 }, { 3, 2 }, { 1, 2 } };

    const std::pair<std::function<void(MWin32DC&)>, const char*> cases[] = {
        { [](MWin32DC& to) { to.Rectangle(area); }, ".rrr. .rbr. .rrr. " },
        { [](MWin32DC& to) { to.RoundRect(area, {}); }, ".rrr. .rbr. .rrr. " },
        { [](MWin32DC& to) { to.Polygon(corners); }, ".rrr. .rbr. .rrr. " },
        { [](MWin32DC& to) {
             to.Ellipse({ -20, -20, 45, 43 });
         },
            "bbbb. bbbb. bbbb. " },
        { [&](MWin32DC& to) {
             to.BitBlt({ 2, 1, 2, 2 }, source, {});
         },
            "..... ..r.. ...b. " },
        { [&](MWin32DC& to) {
             to.StretchBlt({ 0, 0, 4, 2 }, source, part);
         },
            "rr... ..bb. ..... " },
        { [&](MWin32DC& to) { to.TilePattern(area, source, part, {}); }, ".r.r. ..b.. .r.r. " },
        { [&](MWin32DC& to) {
             to.AlphaBlend({ 2, 0, -1, 2 }, source, part, {});
         },
            "..... ..... ..... " },
    };
    const MWin32Pen pen(1, red);
    const MWin32Brush brush(blue);
    for (const auto& [draw, expected] : cases) {
        MBitmap picture(all.Size());
        picture.SetClipRect({ 0, 0, 4, 3 });
        const MSysBitmap target = GetSystemBitmap(picture);
        {
            MWin32DC context = MWin32DC::ForSystemBitmap(target);
            context.Select(pen);
            context.Select(brush);
            draw(context);
            context.Deselect(brush);
            context.Deselect(pen);
            EXPECT_EQ(GetCurrentObject(context.Get(), OBJ_PEN), GetStockObject(BLACK_PEN));
        }
        EXPECT_EQ(Spell(target), expected);
    }
}

TEST(DeviceContext, RaisesWhenItFails)
{
    MWin32DC context = MWin32DC::CreateCompatible(MWin32DC::ForWindow(nullptr));
    context.Select(MWin32Brush());
    EXPECT_THROW(context.Select(MSysBitmap()), MException);
    EXPECT_THROW(MWin32DC(nullptr, MGDIObject::Ownership::Borrowed).Rectangle({ 0, 0, 2, 2 }), MException);
}

TEST(Region, HoldsWhatAMaskCoversEnoughAndIsDeletedWithItsOwner)
{
    MAlphaMask mask({ 5, 2 });
    const std::uint8_t coverages[] = { 0, 100, 99, 255, 0, 255, 0, 0, 0, 100 };
    std::ranges::copy(coverages, mask.GetRow(0));
    HRGN handle = nullptr;
    {
        const MWin32Region region(mask, 100);
        handle = region.Get();
        for (int i = 0; i < 10; ++i)
            EXPECT_EQ(PtInRegion(handle, i % 5, i / 5) != 0, coverages[i] >= 100) << i;
    }
    EXPECT_EQ(GetObjectType(handle), 0u);

    const MWin32Region ellipse({ 0, 0, 10, 10 }, MWin32Region::Shape::Ellipse);
    EXPECT_TRUE(PtInRegion(ellipse.Get(), 5, 5) && !PtInRegion(ellipse.Get(), 0, 0));
}
