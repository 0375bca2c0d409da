/*
 * Carries out the drawing operations by passing them, with the target bitmap, to the routines of
 * MBitmapRaster. What is decided here is which routine fits: blending a picture onto a surface
 * goes to the "Over" routines, which take no mode, and other combinations mostly go to general
 * ones that do. Lines also depend on the calls before them, because each starts where the pen of
 * its kind was left.
 */
#include "gui/draw/MDrawerToMBitmap.h"

#include "core/MGuard.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/raster/PixelRuns.h"

#include <cmath>

using MBitmapRaster::Scaling;

// Operations that need memory are guarded: without it that one picture or polygon is missing, and painting goes on.

void MDrawerToMBitmap::BitBlt(const MRect& destination, const MBitmap& source, MPoint from, Alpha alpha, MColorOp mode)
{
    if (mode == MColorOp::Copy)
        target.CopyRectFrom(destination, source, from);
    else if (LaysOver(mode))
        MBitmapRaster::BlitOver(target, destination, source, from, alpha);
    else
        MBitmapRaster::BitBlt(target, destination, source, from, alpha, mode);
}

// Text arrives here too: DrawGlyph passes a destination of the mask's own size and an empty
// `from`, so that the mask is used from its corner on.
void MDrawerToMBitmap::AlphaMask(
    const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode)
{
    MBitmapRaster::AlphaMask(target, destination, mask, from, color, mode);
}

void MDrawerToMBitmap::StretchBlt(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    MGuard("MDrawerToMBitmap::StretchBlt", [&] {
        // StretchCopy is given no alpha. A Copy in which either bitmap is no surface ends in the
        // general routine at the bottom, since LaysOver is true for `blend` only.
        if (mode == MColorOp::Copy && target.IsSurface() && source.IsSurface())
            MBitmapRaster::StretchCopy(target, destination, source, part);
        else if (LaysOver(mode))
            MBitmapRaster::StretchOver(target, destination, source, part, alpha, Scaling::Both);
        else
            MBitmapRaster::StretchBlt(target, destination, source, part, alpha, mode);
    });
}

void MDrawerToMBitmap::PatBlt(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    MGuard("MDrawerToMBitmap::PatBlt", [&] {
        if (LaysOver(mode))
            MBitmapRaster::TileOver(target, destination, source, part, alpha);
        else
            MBitmapRaster::PatBlt(target, destination, source, part, alpha, mode);
    });
}

void MDrawerToMBitmap::StretchBltH(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    MGuard("MDrawerToMBitmap::StretchBltH", [&] {
        // The scaling names the one direction that is stretched; in the other the part is
        // repeated. StretchBltV is the same with the directions swapped, so a change to one
        // usually belongs in both.
        if (LaysOver(mode))
            MBitmapRaster::StretchOver(target, destination, source, part, alpha, Scaling::Horizontal);
        else
            MBitmapRaster::StretchBlt(target, destination, source, part, alpha, mode, Scaling::Horizontal);
    });
}

void MDrawerToMBitmap::StretchBltV(
    const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha, MColorOp mode)
{
    MGuard("MDrawerToMBitmap::StretchBltV", [&] {
        if (LaysOver(mode))
            MBitmapRaster::StretchOver(target, destination, source, part, alpha, Scaling::Vertical);
        else
            MBitmapRaster::StretchBlt(target, destination, source, part, alpha, mode, Scaling::Vertical);
    });
}

void MDrawerToMBitmap::LineTo(MPoint point, MColor color, MColorOp mode)
{
    // Returning here leaves the pen where it was, so with a mode that doesn't draw, the next line
    // still starts at the old point.
    if (!IsDrawingMode(mode) || point == pen)
        return;
    // The pen is the start of this line and may move only after the line is drawn.
    MBitmapRaster::Line(target, pen, point, color, mode);
    pen = point;
}

void MDrawerToMBitmap::LineToF(MPointD point, MColor color, MColorOp mode)
{
    // The distance is so tiny that in practice only equal points count as no line; a step of 0.001
    // pixels is still drawn and moves the pen.
    constexpr double noDistance = 1e-50;
    if (!IsDrawingMode(mode)
        || (std::abs(point.x - finePen.x) < noDistance && std::abs(point.y - finePen.y) < noDistance))
        return;
    MBitmapRaster::LineF(target, finePen, point, color, mode);
    finePen = point;
}

// Neither reads nor moves a pen, because the points hold the whole path.
void MDrawerToMBitmap::SmoothLine(std::span<const MPointD> points, double width, MColor color)
{
    MGuard("MDrawerToMBitmap::SmoothLine", [&] { MBitmapRaster::SmoothLine(target, points, width, color); });
}

// With `left` 10 and three ends, the columns 10, 11 and 12 are filled; for a base of 20 and
// ends[1] of 15, column 11 is filled upwards from row 20 to row 15.
void MDrawerToMBitmap::FillColumns(int left, std::span<const double> ends, double base, MColor color)
{
    MGuard("MDrawerToMBitmap::FillColumns", [&] { MBitmapRaster::FillColumns(target, left, ends, base, color); });
}

// An alpha of 240 is drawn as 255 on a surface, while 239 is still blended. Copy writes 255 there
// whatever the colour's alpha is; on other bitmaps the colour and the mode are passed on
// unchanged.
void MDrawerToMBitmap::Rectangle(const MRect& rect, MColor color, MColorOp mode)
{
    // On a surface, frames that are nearly opaque have exactly their colour.
    if (target.IsSurface() && (mode == MColorOp::Copy || (mode == blend && color.alpha >= 240)))
        MBitmapRaster::Rectangle(target, rect, color.WithAlpha(255), MColorOp::Copy);
    else
        MBitmapRaster::Rectangle(target, rect, color, mode);
}

void MDrawerToMBitmap::FillRectangle(const MRect& rect, MColor color, MColorOp mode)
{
    // Blending an opaque colour gives just that colour, so Copy has the same result without mixing
    // in the old pixels. An alpha of 254 is already blended.
    MBitmapRaster::FillRectangle(target, rect, color, mode == blend && color.alpha == 255 ? MColorOp::Copy : mode);
}

void MDrawerToMBitmap::RoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode)
{
    MBitmapRaster::RoundRectangle(target, rect, radius, color, mode);
}

void MDrawerToMBitmap::FillRoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode)
{
    MBitmapRaster::FillRoundRectangle(target, rect, radius, color, mode);
}

void MDrawerToMBitmap::Circle(MPoint center, int radius, MColor color, MColorOp mode)
{
    MBitmapRaster::Circle(target, center, radius, color, mode);
}

void MDrawerToMBitmap::FillCircle(MPoint center, int radius, MColor color, MColorOp mode)
{
    MBitmapRaster::FillCircle(target, center, radius, color, mode);
}

void MDrawerToMBitmap::FillPolygon(std::span<const MPoint> points, MColor color, MColorOp mode)
{
    MGuard("MDrawerToMBitmap::FillPolygon", [&] { MBitmapRaster::FillPolygon(target, points, color, mode); });
}

MColor MDrawerToMBitmap::GetPixel(MPoint point) const
{
    // The clip rectangle is tested before At, so a point outside never reaches the pixels.
    return target.GetClipRect().Contains(point) ? target.At(point.x, point.y) : MColor::FromRGB(0);
}

void MDrawerToMBitmap::SetPixel(MPoint point, MColor color)
{
    if (target.GetClipRect().Contains(point))
        target.At(point.x, point.y) = color;
}
