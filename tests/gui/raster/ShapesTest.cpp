/*
 * Draws shapes on tiny bitmaps and compares them with grids written out by hand. The same probe
 * colour serves two questions, depending on the mode: how strongly a pixel is covered, and how
 * often it is visited. Check runs such tables of cases. A random test then throws extreme numbers
 * at the shapes to see that the clip holds, and two short ones cover dotted lines and modulated
 * spans.
 */
#include "gui/raster/MBitmapRaster.h"
#include "tests/gui/raster/Grid.h"

#include <climits>
#include <cmath>
#include <functional>
#include <gtest/gtest.h>
#include <random>

using namespace MBitmapRaster;

namespace {

// In Copy it leaves each pixel's coverage as alpha, in AddAndOverflow the number of visits as blue.
constexpr MColor probe{ 1, 0, 0, 255 };

// The expected grid also sets the size of the bitmap, so a grid smaller than the shape tests the
// cutting at the edge. It needs at least one row, even when nothing should be drawn.
struct Case {
    const char* why;
    std::function<void(MBitmap&, MColorOp)> draw;
    Grid expected;
};

void Check(std::initializer_list<Case> cases, MColorOp mode, std::uint8_t MColor::*channel)
{
    for (const Case& c : cases) {
        MBitmap bitmap(FromBlues(c.expected).GetSize());
        c.draw(bitmap, mode);
        EXPECT_EQ(ToGrid(bitmap, channel), c.expected) << c.why;
    }
}

// The preprocessor splits { 4, 1 } at its comma, as braces don't protect it. Taking the arguments
// as variadic puts them together again.
#define DRAW(shape, ...) [](MBitmap& bitmap, MColorOp mode) { shape(bitmap, __VA_ARGS__, probe, mode); }
using Points = std::vector<MPoint>;

TEST(Shapes, HaveTheirCoverages)
{
    // Coverages that share an edge add up to 255. The flat line passes x = 1 at y = 0.25, which
    // gives 191 above and 64 below. The circle of radius 2 reaches sqrt(3) = 1.73 one column from
    // its centre, so the outer pixel gets 186 and the inner one 69. A disc goes by distance: 3.16
    // from the centre at radius 3 leaves 4 - 3.16 = 0.84, or 213. A radius of 100 in a rectangle 6
    // by 5 shrinks to 2 and gives the circle's corners.
    Check(
        {
            { "a flat line, drawn backwards", DRAW(Line, { 4, 1 }, { 0, 0 }),
                { { 255, 191, 128, 64, 0 }, { 0, 64, 127, 191, 255 } } },
            { "a steep line upwards", DRAW(Line, { 0, 3 }, { 1, 0 }),
                { { 0, 255 }, { 85, 170 }, { 170, 85 }, { 255, 0 } } },
            { "a line between the ends of the numbers", DRAW(Line, { INT_MIN, INT_MIN }, { INT_MAX, INT_MAX }),
                { { 255, 0, 0 }, { 0, 255, 0 }, { 0, 0, 255 } } },
            { "a fine line between two rows", DRAW(LineF, { 0, 0.5 }, { 2.6, 0.5 }),
                { { 128, 128, 128, 0 }, { 127, 127, 127, 0 } } },
            { "a fine line upwards", DRAW(LineF, { 1, 9 }, { 1, 1 }), { { 0, 0 }, { 0, 255 }, { 0, 255 } } },
            { "a line to silence in decibels", DRAW(LineF, { 0, 0 }, { 1, INFINITY }), { { 0, 0 }, { 0, 0 } } },
            { "a line from no number", DRAW(LineF, { NAN, 0 }, { 1, 1 }), { { 0, 0 }, { 0, 0 } } },
            { "a circle", DRAW(Circle, { 2, 2 }, 2),
                { { 0, 186, 255, 186, 0 }, { 186, 69, 0, 69, 186 }, { 255, 0, 0, 0, 255 }, { 186, 69, 0, 69, 186 } } },
            { "a quarter of a larger circle", DRAW(Circle, { 0, 0 }, 3),
                { { 0, 0, 0, 255 }, { 0, 0, 44, 211 }, { 0, 44, 195, 60 }, { 255, 211, 60, 0 } } },
            { "a disc", DRAW(FillCircle, { 3, 3 }, 3),
                { { 0, 100, 213, 255, 213, 100, 0 }, { 100, 255, 255, 255, 255, 255, 100 },
                    { 213, 255, 255, 255, 255, 255, 213 } } },
            { "a disc without radius", DRAW(FillCircle, { 0, 0 }, 0), { { 0 } } },
            { "round corners, whose radius is too large", DRAW(RoundRectangle, { 0, 0, 6, 5 }, 100),
                { { 0, 186, 255, 255, 186, 0 }, { 186, 69, 0, 0, 69, 186 }, { 255, 0, 0, 0, 0, 255 },
                    { 186, 69, 0, 0, 69, 186 }, { 0, 186, 255, 255, 186, 0 } } },
            { "filled round corners, cut by the bitmap", DRAW(FillRoundRectangle, { 0, 0, 13, 11 }, 5),
                { { 0, 0, 43, 156, 229, 255 }, { 0, 87, 255, 255, 255, 255 }, { 43, 255, 255, 255, 255, 255 },
                    { 156, 255, 255, 255, 255, 255 } } },
        },
        MColorOp::Copy, &MColor::alpha);
}

TEST(Shapes, VisitTheirPixelsAsOftenAsTheyShould)
{
    // A 2 means that two parts of a shape meet on the pixel, as the top and bottom of a one-row
    // outline do, or the sides at a square corner. That matters in modes where drawing twice
    // shows. Polygons must reach 1 and no more, even where two edges share a pixel, and they
    // include their right and lower edges: the diamond from x = 0 to 4 is five pixels wide. The
    // notch ends at (2, 2), which belongs to both of its sides, and the slot between x = 4 and 6
    // leaves column 5 open down to row 3.
    Check(
        {
            { "an outline with left and right exchanged", DRAW(Rectangle, MRect::FromEdges(2, 0, 0, 2)),
                { { 1, 1, 1 }, { 1, 0, 1 }, { 1, 1, 1 } } },
            { "an outline of one row has no sides", DRAW(Rectangle, { 0, 1, 2, 1 }), { { 0, 0 }, { 2, 2 }, { 0, 0 } } },
            { "coverage 0 is drawn too", DRAW(Circle, { 1, 1 }, 1), { { 1, 1, 1 }, { 1, 0, 1 }, { 1, 1, 1 } } },
            { "a negative radius is none", DRAW(RoundRectangle, { 1, 0, 3, 3 }, -2),
                { { 0, 2, 1, 2, 0 }, { 0, 1, 0, 1, 0 }, { 0, 2, 1, 2, 0 }, { 0, 0, 0, 0, 0 } } },
            { "filled corners without radius are whole", DRAW(FillRoundRectangle, { 0, 0, 3, 3 }, 0),
                { { 1, 1, 1 }, { 1, 1, 1 }, { 1, 1, 1 } } },
            { "samples of a fine line overlap", DRAW(LineF, { 0, 0 }, { 3, 4 }),
                { { 2, 1, 0, 0 }, { 1, 2, 1, 0 }, { 0, 2, 2, 0 }, { 0, 1, 2, 1 }, { 0, 0, 1, 1 } } },
            { "a diamond has nothing beside its tips",
                DRAW(FillPolygon, Points{ { 2, 0 }, { 4, 2 }, { 2, 4 }, { 0, 2 } }),
                { { 0, 0, 1, 0, 0, 0 }, { 0, 1, 1, 1, 0, 0 }, { 1, 1, 1, 1, 1, 0 }, { 0, 1, 1, 1, 0, 0 } } },
            { "a notch closes at its tip and a slot stays open",
                DRAW(FillPolygon,
                    Points{ { 0, 0 }, { 2, 2 }, { 4, 0 }, { 4, 3 }, { 6, 3 }, { 6, 0 }, { 7, 0 }, { 7, 4 }, { 0, 4 } }),
                { { 1, 0, 0, 0, 1, 0, 1, 1 }, { 1, 1, 0, 1, 1, 0, 1, 1 }, { 1, 1, 1, 1, 1, 0, 1, 1 },
                    { 1, 1, 1, 1, 1, 0, 1, 1 }, { 1, 1, 1, 1, 1, 1, 1, 1 } } },
            { "a step has no hole",
                DRAW(FillPolygon, Points{ { 0, 0 }, { 2, 0 }, { 2, 1 }, { 5, 1 }, { 5, 2 }, { 0, 2 } }),
                { { 1, 1, 1, 0, 0, 0 }, { 1, 1, 1, 1, 1, 1 }, { 1, 1, 1, 1, 1, 1 } } },
            { "a polygon from far away",
                DRAW(FillPolygon, Points{ { INT_MIN, INT_MIN }, { INT_MAX, INT_MAX }, { INT_MIN, INT_MAX } }),
                { { 1, 0, 0 }, { 1, 1, 0 }, { 1, 1, 1 } } },
            { "a polygon without points", DRAW(FillPolygon, Points{}), { { 0 } } },
        },
        MColorOp::AddAndOverflow, &MColor::blue);
}

TEST(Shapes, StayInsideTheClipRectangle)
{
    // The seed is fixed, so the round printed with a failure can be repeated.
    std::mt19937 random(1);
    // Gives -10 to 30, around a bitmap of 20 pixels. The cast comes before the subtraction,
    // because unsigned numbers would wrap instead of going below 0.
    const auto near = [&] { return static_cast<int>(random() % 41) - 10; };
    // One number in four comes from the whole range of int, where sums and differences of
    // coordinates no longer fit into 32 bits.
    const auto any = [&] { return random() % 4 ? near() : static_cast<int>(random()); };
    // One number in eight is multiplied by a power of two up to 2^999, far beyond what an int can
    // hold.
    const auto fine = [&] { return std::ldexp(any() + 0.3, random() % 8 ? 0 : random() % 1000); };
    constexpr MColorOp mode = MColorOp::Copy;
    for (int round = 0; round < 1000; ++round) {
        MBitmap bitmap({ 20, 20 });
        // Width and height may come out as 0 or negative here, so empty clips are tried as well.
        bitmap.SetClipRect({ near(), near(), near(), near() });
        const MRect rect{ near(), near(), near(), near() };
        Rectangle(bitmap, rect, probe, mode);
        RoundRectangle(bitmap, rect, any(), probe, mode);
        FillRoundRectangle(bitmap, rect, any(), probe, mode);
        Circle(bitmap, { any(), any() }, any(), probe, mode);
        FillCircle(bitmap, { any(), any() }, any(), probe, mode);
        Line(bitmap, { any(), any() }, { any(), any() }, probe, mode);
        LineF(bitmap, { fine(), fine() }, { fine(), fine() }, probe, mode);
        FillPolygon(
            bitmap, Points{ { any(), any() }, { any(), any() }, { any(), any() }, { any(), any() } }, probe, mode);
        ModulateRow(bitmap, any(), any(), any(), probe, 240);
        // Clears the pixels inside the clip, which is still set. Whatever colour is left after
        // that was drawn outside it.
        FillRectangle(bitmap, bitmap.GetRect(), {}, mode);
        ASSERT_TRUE(std::ranges::all_of(bitmap.GetPixels(), [](MColor pixel) { return pixel == MColor{}; })) << round;
    }
}

TEST(Shapes, DottedLinesAlternateLikeAChessBoard)
{
    MBitmap bitmap({ 3, 2 });
    for (const int y : { 0, 1 })
        DottedLine(bitmap, { 0, y }, { 2, y }, { 201, 0, 0, 255 }, { 201, 0, 0, 128 });
    // The choice of colour depends on x + y and not on the distance from the line's start: both
    // lines start at x = 0, yet the second begins with the other colour. The weaker one has alpha
    // 128 and leaves 100 of 201.
    EXPECT_EQ(Blues(bitmap), (Grid{ { 200, 100, 200 }, { 100, 200, 100 } }));
}

TEST(Shapes, ModulatedSpansStoreTheirOwnAlpha)
{
    MBitmap bitmap = FromBlues({ { 255, 255 }, { 255, 255 }, { 255, 255 } });
    // The ends are given in reverse and reach below the bitmap, so rows 1 and 2 remain. Black at
    // 240 of 255 leaves 14 of the white, and the last argument is stored as alpha instead of being
    // blended.
    ModulateColumn(bitmap, 1, 10, 1, { 0, 0, 0, 240 }, 200);
    EXPECT_EQ(Blues(bitmap), (Grid{ { 255, 255 }, { 255, 14 }, { 255, 14 } }));
    EXPECT_EQ(bitmap.At(1, 2).alpha, 200);
}

} // namespace
