#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/gdi/win32/MWin32Brush.h"
#include "gui/gdi/win32/MWin32DC.h"
#include "gui/gdi/win32/MWin32Pen.h"
#include "gui/gdi/win32/SystemBitmaps.h"
#include "tools/host/Machine.h"

#include <gtest/gtest.h>

// On a surface, the software drawer does what GDI would do.

namespace {

constexpr MColor ink = MColor::FromRGB(0xF08010);
constexpr MRect stage = { 1, 2, 30, 27 }, cutting = { 1, 2, 5, 4 };
constexpr MPoint triangle[] = { { 6, 6 }, { 26, 6 }, { 26, 26 } };

// Colour and alpha change by these steps from column to column and from row to row.
MBitmap MakeRamp(int across, int down)
{
    MBitmap picture({ 8, 8 }, MBitmap::Kind::Surface);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x)
            picture.At(x, y) = MColor::FromARGB(0xFFFFC0F0 - (x * across + y * down) * 0x01010001);
    return picture;
}

struct Twins {
    const char* what;
    MBitmap source;
    void (*inSoftware)(MDrawer& to, const MBitmap& source);
    void (*inGDI)(MWin32DC& to, const MWin32DC& source);
    bool comparesAlpha = true; // pens and brushes have none
};

int FindLargestDifference(const Twins& twins)
{
    MBitmap expected({ 40, 30 }, MBitmap::Kind::Surface);
    expected.Fill(MColor::FromARGB(0x80204060));
    expected.SetClipRect({ 4, 3, 30, 24 });
    const MSysBitmap target = GetSystemBitmap(expected), source = GetSystemBitmapWithAlpha(twins.source);
    {
        const MWin32Pen pen(1, ink);
        const MWin32Brush hollow;
        MWin32DC context = MWin32DC::ForSystemBitmap(target);
        context.Select(pen);
        context.Select(hollow);
        twins.inGDI(context, MWin32DC::ForSystemBitmap(source));
    }
    MDrawerToMBitmap software(expected);
    twins.inSoftware(software, twins.source);

    const MBitmap drawn = FromSystemBitmap(target.Get());
    int largest = 0;
    for (std::size_t i = 0; i < expected.GetPixels().size(); ++i) {
        const MColor a = drawn.GetPixels()[i], b = expected.GetPixels()[i];
        largest = std::max({ largest, std::abs(a.red - b.red), std::abs(a.green - b.green), std::abs(a.blue - b.blue),
            twins.comparesAlpha ? std::abs(a.alpha - b.alpha) : 0 });
    }
    return largest;
}

} // namespace

TEST(SoftwareDrawer, AgreesWithGDIWhoseWrappersLeaveNothingBehind)
{
    const Twins cases[] = {
        { "a part", MakeRamp(20, 10),
            [](MDrawer& to, const MBitmap& from) {
                to.BitBlt({ 2, 1, 6, 7 }, from, { 2, 1 }, 200);
            },
            [](MWin32DC& to, const MWin32DC& from) {
                to.AlphaBlend({ 2, 1, 6, 7 }, from, { 2, 1, 6, 7 }, { 200 });
            } },
        { "tiles", MakeRamp(20, 10), [](MDrawer& to, const MBitmap& from) { to.PatBlt(stage, from, cutting, 200); },
            [](MWin32DC& to, const MWin32DC& from) { to.TilePattern(stage, from, cutting, { 200 }); } },
        // Along the axes on which these pictures don't change, stretching is the same as tiling.
        { "bands", MakeRamp(0, 30), [](MDrawer& to, const MBitmap& from) { to.StretchBltH(stage, from, cutting); },
            [](MWin32DC& to, const MWin32DC& from) { to.TilePattern(stage, from, cutting, {}); } },
        { "columns", MakeRamp(30, 0), [](MDrawer& to, const MBitmap& from) { to.StretchBltV(stage, from, cutting); },
            [](MWin32DC& to, const MWin32DC& from) { to.TilePattern(stage, from, cutting, {}); } },
        { "stretched", MakeRamp(0, 0),
            [](MDrawer& to, const MBitmap& from) { to.StretchBlt(stage, from, cutting, 100); },
            [](MWin32DC& to, const MWin32DC& from) { to.AlphaBlend(stage, from, cutting, { 100 }); } },
        { "copied", MakeRamp(0, 0),
            [](MDrawer& to, const MBitmap& from) { to.StretchBlt(stage, from, cutting, 100, MColorOp::Copy); },
            [](MWin32DC& to, const MWin32DC& from) { to.StretchBlt(stage, from, cutting); } },
        { "a frame", MakeRamp(0, 0), [](MDrawer& to, const MBitmap&) { to.Rectangle(stage, ink.WithAlpha(240)); },
            [](MWin32DC& to, const MWin32DC&) { to.Rectangle(stage); }, false },
        { "a polygon", MakeRamp(0, 0),
            [](MDrawer& to, const MBitmap&) { to.FillPolygon(triangle, ink, MColorOp::Copy); },
            [](MWin32DC& to, const MWin32DC&) {
                const MWin32Brush brush(ink);
                to.Select(brush);
                to.Polygon(triangle);
                to.Deselect(brush);
            },
            false },
    };
    FindLargestDifference(cases[0]); // Windows makes a few objects at their first use
    const int objects = host::machine::CountUse().gdiObjects;
    for (const Twins& twins : cases)
        EXPECT_LE(FindLargestDifference(twins), 2) << twins.what;
    EXPECT_EQ(host::machine::CountUse().gdiObjects, objects);
}
