/*
 * Checks what a bitmap does to its own pixels: creating, copying, resizing, blurring and changing
 * colours. Small grids of blue values hold the pictures before and after, and expected values
 * include the small losses of the integer arithmetic.
 */
#include "core/MException.h"
#include "gui/raster/MBitmapRaster.h"
#include "tests/gui/raster/Grid.h"

#include <gtest/gtest.h>

namespace {

TEST(MBitmap, KeepsItsPixelsAtTheSameSizeAndIsEmptyAfterAFailure)
{
    MBitmap bitmap = FromBlues({ { 7 } });
    bitmap.Create({ 1, 1 });
    EXPECT_EQ(Blues(bitmap), Grid{ { 7 } });

    // Asks for 2^60 pixels. The old picture is gone after the failure, and size and clip agree
    // that nothing is left.
    EXPECT_THROW(bitmap.Create({ 1 << 30, 1 << 30 }), MException);
    EXPECT_EQ(bitmap.GetSize(), MSize{});
    EXPECT_TRUE(bitmap.GetClipRect().IsEmpty());
}

TEST(MBitmap, CopiesAsFarAsClipAndSourceReach)
{
    MBitmap bitmap({ 3, 2 });
    // The first source column falls at x = -1 and is cut, so 2 and 3 arrive at 0 and 1. The
    // returned rectangle covers just what was written.
    EXPECT_EQ(bitmap.CopyRectFrom({ -1, 0, 9, 9 }, FromBlues({ { 1, 2, 3 } }), {}), (MRect{ 0, 0, 2, 1 }));
    EXPECT_EQ(Blues(bitmap), (Grid{ { 2, 3, 0 }, { 0, 0, 0 } }));
}

TEST(MBitmap, ResizesItsPicture)
{
    MBitmap bitmap = FromBlues({ { 0, 200 }, { 0, 200 } });
    // An empty size must not lose the picture, or the next call would have nothing to scale.
    bitmap.Resize({});
    bitmap.Resize({ 3, 1 });
    EXPECT_EQ(Blues(bitmap), (Grid{ { 0, 98, 198 } }));
    EXPECT_EQ(bitmap.GetClipRect(), bitmap.GetRect());
}

TEST(MBitmap, BlursInPlaceAndLeavesTheRim)
{
    MBitmap bitmap = FromBlues({ { 0, 200, 0, 0 }, { 200, 0, 0, 0 }, { 0, 0, 0, 0 } });
    bitmap.Blur(1);
    // 99 is about a quarter of the 200 above and the 200 on the left. 23 is about a quarter of
    // that new 99, since the blur reads pixels it has already written.
    EXPECT_EQ(Blues(bitmap), (Grid{ { 0, 200, 0, 0 }, { 200, 99, 23, 0 }, { 0, 0, 0, 0 } }));
}

TEST(MBitmap, ChangesColorsAndKeepsAlpha)
{
    struct Case {
        const char* why;
        std::uint32_t before;
        void (*change)(MBitmap&);
        std::uint32_t after;
    };
    // Static, so that the lambdas can use it without a capture; with one they wouldn't convert to
    // the function pointer.
    static constexpr MColor red = MColor::FromRGB(0xFF0000);
    // Alpha 0x40 comes through in each case. Saturation is scaled before it is shifted: 255 * 0.5
    // - 200 ends at 0. Contrast 510 doubles the distance from the middle, so blue 100 becomes (100
    // - 127) * 2 + 127 + 10 = 83, or 0x53, while green 200 is cut to 255.
    for (const Case& c : {
             Case{ "green takes the hue", 0x40008000, [](MBitmap& b) { b.ApplyColorModifier(red); }, 0x407F0000 },
             Case{ "grey has no hue", 0x40808080, [](MBitmap& b) { b.ApplyColorModifier(red); }, 0x407F7F7F },
             Case{ "grey takes the saturation too", 0x40808080,
                 [](MBitmap& b) { b.ApplyColorModifierWithSaturation(red); }, 0x407F0000 },
             Case{ "saturation ends at 0", 0x40008000, [](MBitmap& b) { b.ChangeSaturation(-200, 0.5f); }, 0x40808080 },
             Case{ "and at 255", 0x40804040, [](MBitmap& b) { b.ChangeSaturation(0, 1e30f); }, 0x40800000 },
             Case{ "twice the contrast, and brighter", 0x4000C864,
                 [](MBitmap& b) { MBitmapRaster::ChangeContrastBrightness(b, 510, 10); }, 0x4000FF53 },
         }) {
        MBitmap bitmap({ 1, 1 });
        bitmap.Fill(MColor::FromARGB(c.before));
        c.change(bitmap);
        EXPECT_EQ(bitmap.At(0, 0).ToARGB(), c.after) << c.why;
    }
}

} // namespace
