/*
 * Compares the ways of bringing one bitmap or mask onto another: plain, tiled, stretched and
 * through coverage. Small grids fix where the first source pixel lands and what is cut. Random
 * rectangles then show that drawing behind a clip gives the same pixels as drawing everything and
 * cutting afterwards. The draw modes and the functions ending in Over round and sample
 * differently, so each kind has its own expectations.
 */
#include "gui/raster/MAlphaMask.h"
#include "gui/raster/MBitmapRaster.h"
#include "tests/gui/raster/Grid.h"

#include <gtest/gtest.h>
#include <random>

using namespace MBitmapRaster;

namespace {

constexpr MColorOp copy = MColorOp::Copy;

TEST(Transfers, BlitsEndWithTheClipAndTheSource)
{
    MBitmap target({ 5, 3 });
    target.SetClipRect({ 2, 0, 3, 3 });
    // Source pixel (0, 0) belongs at (1, 1), which the clip hides. Column 2 therefore begins with
    // the second source column, and row 0 has no source.
    BitBlt(target, { 0, 0, 9, 9 }, FromBlues({ { 1, 2, 3 }, { 4, 5, 6 } }), { -1, -1 }, 255, copy);
    EXPECT_EQ(Blues(target), (Grid{ { 0, 0, 0, 0, 0 }, { 0, 0, 2, 3, 0 }, { 0, 0, 5, 6, 0 } }));
}

TEST(Transfers, OverlappingBlitsSmear)
{
    MBitmap bitmap = FromBlues({ { 1, 2, 3, 4, 5, 6, 7 } });
    // Each pixel is read after its left neighbour was written, so the 1 travels to the end. A copy
    // through a buffer would give 1, 1, 2, 3, 4, 5, 6.
    BitBlt(bitmap, { 1, 0, 6, 1 }, bitmap, {}, 255, copy);
    EXPECT_EQ(Blues(bitmap), (Grid{ { 1, 1, 1, 1, 1, 1, 1 } }));
}

TEST(Transfers, PatternsStartAtTheirDestinationAndAreCutToTheSource)
{
    MBitmap target({ 5, 4 });
    target.SetClipRect({ 1, 1, 4, 3 });
    // The part shrinks to the 2 by 2 pixels that exist. The pattern counts from (0, -2) whatever
    // the clip hides, so pixel (1, 1) takes column 1 and row 3 % 2 = 1, which is 4.
    PatBlt(target, { 0, -2, 9, 9 }, FromBlues({ { 9, 1, 2 }, { 9, 3, 4 } }), { 1, 0, 50, 50 }, 255, copy);
    EXPECT_EQ(Blues(target), (Grid{ { 0, 0, 0, 0, 0 }, { 0, 4, 3, 4, 3 }, { 0, 2, 1, 2, 1 }, { 0, 4, 3, 4, 3 } }));
}

TEST(Transfers, StretchesSampleFromEndToEnd)
{
    const MBitmap ramp = FromBlues({ { 0, 200 }, { 0, 200 } }),
                  rows = FromBlues({ { 12, 12 }, { 22, 22 }, { 32, 32 } });
    struct Case {
        const char* why;
        const MBitmap& source;
        MRect destination, part;
        Scaling scaling;
        Grid expected;
    };
    // The first and last pixels of part and destination coincide. Two pixels on five give steps of
    // 1/4, so 200 rises as 0, 48, 98, 148, 198 with rounding. The part 4 wide on 7 has steps of
    // 1/2 from -1, and positions outside the source draw nothing.
    for (const Case& c : {
             Case{ "enlarged", ramp, { 0, 0, 5, 1 }, { 0, 0, 2, 2 }, Scaling::Both, { { 0, 48, 98, 148, 198 } } },
             Case{ "cut on the left", ramp, { -2, 0, 5, 1 }, { 0, 0, 2, 2 }, Scaling::Both, { { 98, 148, 198, 0 } } },
             Case{ "a part around the source keeps its scale", ramp, { 0, 0, 7, 1 }, { -1, 0, 4, 2 }, Scaling::Both,
                 { { 0, 0, 0, 98, 198, 0, 0 } } },
             Case{ "one pixel is dimmed once only", FromBlues({ { 255 } }), { 0, 0, 2, 1 }, { 0, 0, 1, 1 },
                 Scaling::Both, { { 254, 254 } } },
             Case{ "rows repeat from the destination's top", rows, { 0, -1, 1, 9 }, { 0, 1, 2, 9 }, Scaling::Horizontal,
                 { { 30 }, { 20 }, { 30 } } },
             Case{ "columns repeat", ramp, { 0, 0, 4, 1 }, { 0, 0, 2, 2 }, Scaling::Vertical, { { 0, 198, 0, 198 } } },
             Case{ "no rows to repeat", rows, { 0, 0, 1, 1 }, { 0, 3, 2, 2 }, Scaling::Horizontal, { { 0 } } },
         }) {
        MBitmap target(FromBlues(c.expected).GetSize());
        StretchBlt(target, c.destination, c.source, c.part, 255, copy, c.scaling);
        EXPECT_EQ(Blues(target), c.expected) << c.why;
    }
}

TEST(Transfers, SurfacesGetNothingFromBesideThePartOrFromTransparentPixels)
{
    MBitmap source = FromBlues({ { 255, 101, 255, 255 } });
    source.At(2, 0).alpha = 0;
    MBitmap target = FromBlues({ { 20, 20, 20, 20 } });
    StretchOver(target, target.GetRect(), source, { 1, 0, 2, 1 }, 255, Scaling::Both);
    // Here pixel centres are matched, so the four pixels take 1, 3/4, 1/4 and 0 of the first
    // source pixel, whose 101 counts as 100. The second of them is 75 + 5 = 80. A 255 leaking in
    // from beside the part or from the transparent pixel would raise these numbers.
    EXPECT_EQ(Blues(target), (Grid{ { 100, 80, 40, 20 } }));
    EXPECT_EQ(ToGrid(target, &MColor::alpha), (Grid{ { 255, 255, 255, 255 } }));
}

// Windows repaint any part of themselves, and no seam may show.
TEST(Transfers, AClipOnlyHidesPixels)
{
    std::mt19937 random(1);
    const auto below = [&](int limit) { return static_cast<int>(random() % limit); };
    const auto anyRect = [&] { return MRect{ below(20) - 8, below(20) - 8, below(30) - 2, below(30) - 2 }; };
    for (int round = 0; round < 500; ++round) {
        MBitmap source({ 1 + below(12), 1 + below(12) });
        std::ranges::generate(source.GetPixels(), [&] { return MColor::FromARGB(random()); });
        MAlphaMask mask = MAlphaMask::FromAlphaOf(source);
        mask.BuildRuns();
        const MRect destination = anyRect(), part = anyRect(), clip = anyRect();
        const auto draw = [&](MBitmap& target) {
            BlitOver(target, destination, source, part.Position(), 200);
            TileOver(target, destination, source, part, 200);
            StretchOver(target, destination, source, part, 200, Scaling(round % 3));
            AlphaMask(target, destination, mask, part.Position(), { 1, 2, 3, 99 }, MColorOp::Overlay);
        };

        MBitmap whole({ 16, 16 }), expected = whole, clipped = whole;
        draw(whole);
        // Cuts the clip out of the unclipped drawing and leaves the rest blank, which is what
        // drawing behind the clip must give.
        expected.CopyRectFrom(clip, whole, clip.Position());
        clipped.SetClipRect(clip);
        draw(clipped);
        ASSERT_TRUE(std::ranges::equal(clipped.GetPixels(), expected.GetPixels())) << round;

        // The draw modes' stretch may round otherwise behind a clip, but keeps inside it and inside the source.
        StretchBlt(clipped, destination, source, part, 255, copy, Scaling(round % 3));
        // Puts the right pixels back inside the clip, so a difference that remains can only lie
        // outside it.
        clipped.CopyRectFrom(clip, whole, clip.Position());
        ASSERT_TRUE(std::ranges::equal(clipped.GetPixels(), expected.GetPixels())) << round;
    }
}

TEST(Transfers, MasksWithRunsLeaveUncoveredPixelsAlone)
{
    MAlphaMask mask({ 20, 2 });
    for (int x = 1; x < 20; ++x)
        mask.SetCoverage(x, 1, x == 18 ? 0 : x == 19 ? 128 : 255);
    const auto draw = [&] {
        MBitmap target = FromBlues({ std::vector(21, 100) });
        // Mask row 1 falls on the only target row, and mask column x on target column x + 1.
        AlphaMask(target, { 1, -1, 50, 50 }, mask, {}, MColor::FromRGB(255), MColorOp::Alphablend);
        const std::vector<int> row = Blues(target)[0];
        return std::vector{ row[0], row[1], row[2], row[18], row[19], row[20] };
    };
    EXPECT_EQ(draw(), (std::vector{ 100, 99, 254, 254, 99, 177 }));
    mask.BuildRuns();
    // Without runs, blending with coverage 0 still rounds 100 down to 99. With runs those pixels
    // are skipped and stay at 100, so building runs changes the result and not just the speed.
    EXPECT_EQ(draw(), (std::vector{ 100, 100, 254, 254, 100, 177 }));
}

} // namespace
