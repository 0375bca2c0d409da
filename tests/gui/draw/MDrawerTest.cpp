/*
 * Draws into small bitmaps through MDrawerToMBitmap, partly with an MOffsetDrawer in front, and
 * compares the resulting pixels. DrawEverything runs a broad set of operations for the tests that
 * ask whether or where something is painted; the others use few operations and exact values.
 * Drawing counter in the mode count adds 1 to the blue of a pixel, so the blues then tell how
 * often each pixel was painted.
 */
#include "core/MException.h"
#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/draw/MOffsetDrawer.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/raster/PixelRuns.h"
#include "tests/gui/raster/Grid.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

using Kind = MBitmap::Kind;
constexpr MColor counter{ 1, 0, 0, 255 };
constexpr MColorOp count = MColorOp::AddAndOverflow;

void DrawEverything(MDrawer& drawer, MPoint at, MColorOp mode)
{
    const MBitmap picture = FromBlues({ { 10, 90, 200 }, { 250, 30, 70 }, { 5, 150, 99 } });
    // Neither side is a multiple of the picture's 3 pixels, so patterns end within a tile: 11 = 3
    // * 3 + 2 and 8 = 2 * 3 + 2.
    const MRect rect = MRect::At(at, { 11, 8 });
    const MColor color = MColor::FromARGB(0x60C08040);
    const std::vector<MPoint> points{ at, at + MPoint{ 9, 2 }, at + MPoint{ 3, 7 } };
    for (const auto fill :
        { MBitmapFill::Stretch, MBitmapFill::HorizontalPattern, MBitmapFill::VerticalPattern, MBitmapFill::Pattern })
        drawer.DrawBitmapFill(rect, picture, picture.GetRect(), fill, 100, mode);
    drawer.AlignedStretchBlt(rect, picture, picture.GetRect(), MPlacement::Right, 100, mode);
    drawer.AlphaMask(rect, MAlphaMask::FromAlphaOf(picture), { 1, 0 }, color, mode);
    drawer.Rectangle(rect, color, mode);
    drawer.FillRectangleGradient(rect, color, {}, MGradientDirection::LeftToRight, mode);
    drawer.RoundRectangle(rect, 3, color, mode);
    drawer.FillRoundRectangle(rect, 3, color, mode);
    // The circles reach beyond rect: this one goes down to at.y + 7 + 3. A clip therefore has
    // something to cut off.
    drawer.Circle(points[2], 3, color, mode);
    drawer.FillCircle(points[1], 3, color, mode);
    drawer.PolyLine(points, color, mode);
    drawer.FillPolygon(points, color, mode);
    drawer.MoveToF({ at.x + 0.5, at.y + 1.25 });
    drawer.LineToF({ at.x + 9.0, at.y + 1.25 }, color, mode);
}

TEST(MDrawer, DrawsNothingWithoutAModeOrATarget)
{
    MBitmap bitmap({ 16, 16 }, Kind::Surface);
    bitmap.Fill(counter);
    // measuring has no bitmap; drawing with it only has to end without a failure.
    MDrawerToMBitmap drawer(bitmap), measuring;
    DrawEverything(drawer, { 2, 2 }, MColorOp::None);
    // The modes end at 16, so 17 is an unknown one and must paint nothing, like None.
    DrawEverything(drawer, { 2, 2 }, MColorOp(17));
    DrawEverything(measuring, { 2, 2 }, MColorOp::Alphablend);
    EXPECT_EQ(std::ranges::count(bitmap.GetPixels(), counter), 256);
}

TEST(MDrawer, EveryTransferAndShapeBlendsInEveryMode)
{
    constexpr MColor old{ 40, 100, 200, 128 }, color{ 250, 120, 10, 200 };
    // corner begins at the middle pixel (4, 4), so the frame that Rectangle draws passes through
    // it.
    constexpr MRect all{ 0, 0, 9, 9 }, corner{ 4, 4, 5, 5 };
    MBitmap target(all.Size()), picture({ 5, 5 });
    picture.Fill(color);
    MDrawerToMBitmap drawer(target);
    // At y = 4 the triangle spans x from 2 to 6, so the middle pixel lies well inside.
    const std::vector<MPoint> row{ { 0, 4 }, { 8, 4 } }, triangle{ { 0, 0 }, { 8, 0 }, { 4, 8 } };
    // Each covers the pixel in the middle wholly, and once.
    const std::function<void(MColorOp)> operations[] = {
        [&](MColorOp mode) { drawer.BitBlt(corner, picture, {}, 255, mode); },
        [&](MColorOp mode) { drawer.StretchBlt(all, picture, picture.GetRect(), 255, mode); },
        [&](MColorOp mode) { drawer.StretchBltH(all, picture, picture.GetRect(), 255, mode); },
        [&](MColorOp mode) { drawer.StretchBltV(all, picture, picture.GetRect(), 255, mode); },
        [&](MColorOp mode) { drawer.PatBlt(all, picture, picture.GetRect(), 255, mode); },
        [&](MColorOp mode) { drawer.AlphaMask(corner, MAlphaMask::FromAlphaOf(picture), {}, color, mode); },
        [&](MColorOp mode) { drawer.Rectangle(corner, color, mode); },
        [&](MColorOp mode) { drawer.FillRectangle(all, color, mode); },
        [&](MColorOp mode) {
            // The upper edge runs along y = 4, and x = 4 is beyond the rounding of 2 at either
            // end.
            drawer.RoundRectangle({ 0, 4, 9, 5 }, 2, color, mode);
        },
        [&](MColorOp mode) { drawer.FillRoundRectangle(all, 2, color, mode); },
        [&](MColorOp mode) {
            // The rightmost point is x = 1 + 3 = 4.
            drawer.Circle({ 1, 4 }, 3, color, mode);
        },
        [&](MColorOp mode) {
            // The middle pixel is about 1.4 away from the centre, far enough from the rim at 3 to
            // be covered wholly.
            drawer.FillCircle({ 3, 3 }, 3, color, mode);
        },
        [&](MColorOp mode) { drawer.FillPolygon(triangle, color, mode); },
        [&](MColorOp mode) { drawer.PolyLine(row, color, mode); },
        [&](MColorOp mode) {
            // LineToF moves the pen, and each operation is drawn many times, so the start has to
            // be set anew.
            drawer.MoveToF({ 0, 4 });
            drawer.LineToF({ 8, 4 }, color, mode);
        },
    };
    for (const auto& draw : operations) {
        SCOPED_TRACE(&draw - operations);
        // Copy shows which colour the operation brings to the middle pixel. That colour, blended
        // over old by the one-pixel run of the same mode, is the exact result expected of the
        // operation, so dimming by a stretch does not disturb the comparison.
        draw(MColorOp::Copy);
        const MColor value = target.At(4, 4);
        EXPECT_NEAR(value.blue, color.blue, 2); // stretching dims a little
        for (int mode = 1; mode <= 16; ++mode) {
            MColor expected = old;
            GetSolidRun(MColorOp(mode))(&expected, 1, value, 255);
            // Each mode needs the same ground, since the one before has changed it.
            target.Fill(old);
            draw(MColorOp(mode));
            EXPECT_EQ(target.At(4, 4), expected) << "mode " << mode;
        }
    }
}

TEST(MDrawer, AnOffsetOnlyMovesThePicture)
{
    MBitmap direct({ 20, 20 }, Kind::Surface), moved = direct;
    MDrawerToMBitmap directDrawer(direct), inner(moved);
    // A width of 0 takes what the inner drawer has left, 20 - 5 = 15. The height of 40 is kept as
    // given, although only 17 rows remain.
    MOffsetDrawer offset(inner, { 5, 3 }, { 0, 40 });
    EXPECT_EQ(offset.GetSize(), (MSize{ 15, 40 }));

    // The two drawers get the same places, apart by the offset: (1, 2) + (5, 3) = (6, 5) for the
    // clip, and likewise for the shapes and the pixel.
    directDrawer.SetClipRect({ 6, 5, 12, 12 });
    offset.SetClipRect({ 1, 2, 12, 12 });
    DrawEverything(directDrawer, { 6, 4 }, MColorOp::Alphablend);
    DrawEverything(offset, { 1, 1 }, MColorOp::Alphablend);
    directDrawer.SetPixel({ 7, 6 }, counter);
    offset.SetPixel({ 2, 3 }, counter);
    EXPECT_EQ(Blues(moved), Blues(direct));
    EXPECT_EQ(offset.GetPixel({ 2, 3 }), counter);
    // This is (5, 6) in the bitmap, one column left of the clip.
    EXPECT_EQ(offset.GetPixel({ 0, 3 }), MColor::FromRGB(0)) << "outside the clip";
}

TEST(MDrawer, PensMoveWithEveryLineThatIsDrawn)
{
    MBitmap bitmap({ 4, 3 });
    MDrawerToMBitmap drawer(bitmap);
    drawer.MoveToF({ 0, 2 });
    drawer.PolyLine(std::vector<MPoint>{ { 0, 0 }, { 3, 0 }, { 3, 0 }, { 3, 1 } }, counter, count);
    drawer.PolyLine({}, counter, count);
    drawer.LineTo({ 0, 0 }, counter, MColorOp::None);
    drawer.LineTo({ 2, 1 }, counter, count);
    drawer.LineToF({ 1, 2 }, counter, count);
    drawer.LineToF({ 1, 2 }, counter, count);
    // LineTo goes on from (3, 1), the end of PolyLine: the empty list and the line in mode None
    // have not moved that pen. So (3, 1) counts 2 and (2, 1) counts 1. LineToF has a pen of its
    // own, still at (0, 2), and its second call, with no length, paints nothing.
    EXPECT_EQ(Blues(bitmap), (Grid{ { 1, 1, 1, 2 }, { 0, 0, 1, 2 }, { 1, 1, 0, 0 } }));
}

TEST(MDrawer, SomeOperationsStoreOrLayOverInsteadOfBlending)
{
    // Both are static so that the lambdas in the cases can use them without a capture, which lets
    // them convert to plain function pointers.
    static constexpr MRect all{ 0, 0, 3, 3 };
    static const auto pictureOf = [](std::uint32_t argb) {
        MBitmap picture(all.Size(), Kind::Surface);
        picture.Fill(MColor::FromARGB(argb));
        return picture;
    };
    struct Case {
        const char* why;
        void (*draw)(MDrawer&);
        std::uint32_t onImage, onSurface;
    };
    for (const Case& c :
        {
            // The ground is 0x80000040. A blend leaves the alpha of an Image at 0x80, and rounding
            // may cost a step: the frame's blue is (255 * 240 + 64 * 15) / 255, about 243, and
            // 0xF2 = 242 comes out. A Surface takes the same frame as opaque and stores it.
            Case{ "an opaque fill", [](MDrawer& d) { d.FillRectangle(all, MColor::FromRGB(0xFF)); }, 0xFF0000FF,
                0xFF0000FF },
            Case{ "a nearly opaque frame", [](MDrawer& d) { d.Rectangle(all, MColor::FromARGB(0xF00000FF)); },
                0x800000F2, 0xFF0000FF },
            Case{ "a copy", [](MDrawer& d) { d.BitBlt(all, pictureOf(0xC00000FF), {}, 0, MColorOp::Copy); }, 0xC00000FF,
                0xC00000FF },
            Case{ "a transparent picture", [](MDrawer& d) { d.BitBlt(all, pictureOf(0xFF)); }, 0x8000003F, 0x80000040 },
            Case{ "an opaque pattern", [](MDrawer& d) { d.PatBlt(all, pictureOf(0xFF0000FF), all); }, 0x800000FE,
                0xFF0000FE },
            Case{ "an opaque stretch", [](MDrawer& d) { d.StretchBlt(all, pictureOf(0xFF0000FF), all); }, 0x800000FA,
                0xFF0000FE },
            Case{ "a stretched copy",
                [](MDrawer& d) { d.StretchBlt(all, pictureOf(0xFF0000FF), all, 255, MColorOp::Copy); }, 0xFD0000FD,
                0xFF0000FF },
        })
        for (const Kind kind : { Kind::Image, Kind::Surface }) {
            MBitmap target(all.Size(), kind);
            target.Fill(MColor::FromARGB(0x80000040));
            MDrawerToMBitmap drawer(target);
            c.draw(drawer);
            EXPECT_EQ(target.At(0, 0).ToARGB(), kind == Kind::Image ? c.onImage : c.onSurface) << c.why;
        }
}

TEST(MDrawer, GradientsRunOverTheWholeRectangle)
{
    MBitmap bitmap({ 3, 3 });
    MDrawerToMBitmap drawer(bitmap);
    // Five columns from x = -2 to 2, of which the last three are visible. They must show about
    // 2/4, 3/4 and 4/4 of 255; a gradient fitted to the visible part would start at 0.
    drawer.FillRectangleGradient({ -2, 0, 5, 1 }, {}, { 255 }, MGradientDirection::LeftToRight, MColorOp::Copy);
    drawer.FillRectangleGradient({ 0, 1, 2, 2 }, { 255 }, { 11 }, MGradientDirection::TopToBottom, MColorOp::Copy);
    EXPECT_EQ(Blues(bitmap), (Grid{ { 126, 190, 254 }, { 254, 254, 0 }, { 10, 10, 0 } }));
}

TEST(MDrawer, PicturesAreFittedAndPlaced)
{
    using enum MPlacement;
    struct Case {
        const char* why;
        MSize picture, room;
        MPlacement placement;
        MRect expected;
    };
    for (const Case& c : {
             // Too high: a quarter of 10 by 20 is 2.5 by 5, painted 2 wide at x = (5 - 2) / 2 = 1.
             // Too wide: 11 * 11 / 21 = 5.8 becomes 6 rows, which start at 11 - 6 = 5. The single
             // column paints nothing at all.
             Case{ "too high", { 10, 20 }, { 5, 5 }, Center, { 1, 0, 2, 5 } },
             Case{ "too wide", { 21, 11 }, { 11, 11 }, Bottom, { 0, 5, 11, 6 } },
             Case{ "never enlarged", { 3, 3 }, { 10, 10 }, Right | Top, { 7, 0, 3, 3 } },
             Case{ "unless that is asked for", { 3, 3 }, { 10, 10 }, FullWidth, { 0, 3, 10, 3 } },
             Case{ "a single column", { 1, 3 }, { 10, 10 }, Center, {} },
         }) {
        MBitmap target(c.room), picture(c.picture);
        picture.Fill(MColor::FromRGB(255));
        MDrawerToMBitmap(target).AlignedStretchBlt(target.GetRect(), picture, picture.GetRect(), c.placement);
        // Grows from an empty rectangle to the bounds of the painted pixels, so it stays empty if
        // nothing was painted.
        MRect painted;
        for (int y = 0; y < c.room.height; ++y)
            for (int x = 0; x < c.room.width; ++x)
                if (target.At(x, y).blue)
                    painted = painted.United({ x, y, 1, 1 });
        EXPECT_EQ(painted, c.expected) << c.why;
    }
}

TEST(MDrawer, FillsRepeatInTheDirectionThatTheyName)
{
    const MBitmap picture = FromBlues({ { 1, 101 } });
    MBitmap target({ 4, 2 }, Kind::Surface);
    MDrawerToMBitmap drawer(target);
    drawer.DrawBitmapFill({ 0, 0, 4, 1 }, picture, picture.GetRect(), MBitmapFill::HorizontalPattern);
    // Across its width this fill stretches instead of repeating: 1 and 101 become 1, 26, 76, 101
    // over four pixels. Blending makes each value one lower, in the row above too.
    drawer.DrawBitmapFill({ 0, 1, 4, 1 }, picture, picture.GetRect(), MBitmapFill::VerticalPattern);
    EXPECT_EQ(Blues(target), (Grid{ { 0, 100, 0, 100 }, { 0, 25, 75, 100 } }));
    EXPECT_THROW(drawer.DrawBitmapFill(target.GetRect(), picture, picture.GetRect(), MBitmapFill::None), MException);
}

} // namespace
