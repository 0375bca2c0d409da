/*
 * Draws a table with one column for each drawing primitive and one row for each colour mode.
 * ListPrimitives returns the primitives as functions that share one signature, and the picture at
 * the end calls each of them in each mode. Every cell has its own background and its own origin,
 * so a primitive draws in the same coordinates from 0 to 64 wherever its cell lies.
 */
#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/draw/MOffsetDrawer.h"
#include "gui/raster/MAlphaMask.h"
#include "tools/pictures/MPicture.h"

#include <cmath>
#include <numbers>

// All primitives from left to right, in the sixteen draw modes from top to bottom.
namespace {

constexpr int cellSide = 64;
// Leaves a border of 8 on each side of the cell, where the background stays visible for
// comparison.
constexpr MRect inside{ 8, 8, 48, 48 };
constexpr MColor ink = MColor::FromARGB(0xE0F07820);
constexpr MColor otherInk = MColor::FromARGB(0xFF2050E0);

// A ball with a soft rim, whose hue changes from left to right.
MBitmap MakeBall(int side)
{
    MBitmap ball({ side, side });
    const double radius = side / 2.0;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // Distance from the rim, positive inside. The 0.5 measures from the pixel's centre,
            // which keeps the ball symmetric.
            const double depth = radius - std::hypot(x + 0.5 - radius, y + 0.5 - radius);
            // Alpha rises over an eighth of the radius: 3 pixels at side 48, 1 pixel at side 16.
            // The divisions keep hue and brightness within a byte; at side 48 the hue ends at 249
            // and the brightness at 130.
            ball.At(x, y) = MColor::FromHSV({ std::uint8_t(x * 255 / side), 200, std::uint8_t(255 - y * 128 / side) },
                std::uint8_t(std::clamp(depth * 8 / radius, 0.0, 1.0) * 255));
        }
    return ball;
}

std::vector<MPoint> MakeStar()
{
    std::vector<MPoint> points;
    // Ten corners alternate between radius 27 and 11, from (32, 7) at the top to (38, 25) and
    // onwards. The eleventh point repeats the first, so that PolyLine closes the outline.
    for (int i = 0; i <= 10; ++i) {
        const double angle = i * std::numbers::pi / 5, radius = i % 2 ? 11 : 27;
        points.push_back(
            { 32 + int(std::lround(radius * std::sin(angle))), 34 - int(std::lround(radius * std::cos(angle))) });
    }
    return points;
}

void DrawFan(MDrawer& drawer, MColorOp mode)
{
    for (const MPoint end : { MPoint{ 56, 8 }, { 56, 20 }, { 56, 38 }, { 56, 56 }, { 30, 56 }, { 8, 56 } }) {
        // Every line starts again from the same corner, so the fan covers flat, diagonal and steep
        // slopes.
        drawer.MoveTo({ 8, 8 });
        drawer.LineTo(end, ink, mode);
    }
}

void DrawWave(MDrawer& drawer, MColorOp mode)
{
    drawer.MoveToF({ 4, 32 });
    // The phase grows with the square of x and reaches about 12.5 at 56. That makes two full
    // waves, the second much shorter than the first, so the line gets steeper to the right.
    for (double x = 2; x <= 56; x += 2)
        drawer.LineToF({ 4 + x, 32 - 24 * std::sin(x * x / 250) }, ink, mode);
}

std::vector<std::function<void(MDrawer&, MColorOp)>> ListPrimitives()
{
    const MBitmap large = MakeBall(48), small = MakeBall(16);
    MAlphaMask mask = MAlphaMask::FromAlphaOf(large);
    // The runs are built before the function below captures the mask.
    mask.BuildRuns();
    using D = MDrawer&;
    using M = MColorOp;
    // The functions that use a ball or the mask capture by value, because these locals are gone
    // when the functions are called.
    return {
        DrawFan,
        DrawWave,
        [](D drawer, M mode) { drawer.PolyLine(MakeStar(), ink, mode); },
        [](D drawer, M mode) { drawer.FillPolygon(MakeStar(), ink, mode); },
        [](D drawer, M mode) { drawer.Rectangle(inside, ink, mode); },
        [](D drawer, M mode) { drawer.FillRectangle(inside, ink, mode); },
        [](D drawer, M mode) {
            drawer.FillRectangleGradient(inside, ink, otherInk, MGradientDirection::LeftToRight, mode);
        },
        [](D drawer, M mode) { drawer.RoundRectangle(inside, 12, ink, mode); },
        [](D drawer, M mode) { drawer.FillRoundRectangle(inside, 12, ink, mode); },
        [](D drawer, M mode) {
            drawer.Circle({ 32, 32 }, 24, ink, mode);
        },
        [](D drawer, M mode) {
            drawer.FillCircle({ 32, 32 }, 24, ink, mode);
        },
        [=](D drawer, M mode) { drawer.AlphaMask(inside, mask, {}, ink, mode); },
        [=](D drawer, M mode) { drawer.BitBlt(inside, large, {}, 255, mode); },
        [=](D drawer, M mode) { drawer.PatBlt(inside, small, small.GetRect(), 255, mode); },
        [=](D drawer, M mode) { drawer.StretchBlt(inside, small, small.GetRect(), 255, mode); },
        [=](D drawer, M mode) { drawer.StretchBltH(inside, small, small.GetRect(), 255, mode); },
        [=](D drawer, M mode) { drawer.StretchBltV(inside, small, small.GetRect(), 255, mode); },
        [=](D drawer, M mode) {
            // The area is twice as wide as high while the ball is square, so there is room for the
            // placement to matter. The 160 stands where the other calls pass 255.
            drawer.AlignedStretchBlt({ 8, 20, 48, 24 }, large, large.GetRect(), MPlacement::Right, 160, mode);
        },
    };
}

// Light and dark, grey and coloured, so that every mode finds something to change.
void DrawBackground(MDrawer& cell)
{
    constexpr int half = cellSide / 2;
    cell.FillRectangle({ 0, 0, half, half }, MColor::FromRGB(0xDCDCDC));
    cell.FillRectangle({ half, 0, half, half }, MColor::FromRGB(0x70A890));
    cell.FillRectangle({ 0, half, half, half }, MColor::FromRGB(0x6878B0));
    cell.FillRectangle({ half, half, half, half }, MColor::FromRGB(0x383838));
}

const MPicture drawModes("draw-modes", [] {
    // The number of the last mode serves as the count, because the rows below start at mode 1 and
    // leave out mode 0.
    constexpr int pitch = cellSide + 2, modeCount = int(MColorOp::AddAndOverflow);
    const auto primitives = ListPrimitives();
    const int columns = static_cast<int>(primitives.size());
    MBitmap sheet({ columns * pitch, modeCount * pitch }, MBitmap::Kind::Surface);
    sheet.Fill(MColor::FromRGB(0xFFFFFF));
    MDrawerToMBitmap drawer(sheet);
    for (int row = 0; row < modeCount; ++row)
        for (int column = 0; column < columns; ++column) {
            // A cell is 64 wide in a pitch of 66, so each has a white edge of one pixel. Column 2
            // starts at x 133.
            MOffsetDrawer cell(drawer, { column * pitch + 1, row * pitch + 1 });
            // Painted anew for each cell, since the modes combine the ink with what is already
            // there.
            DrawBackground(cell);
            primitives[column](cell, MColorOp(row + 1));
        }
    return sheet;
});

} // namespace
