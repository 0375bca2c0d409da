#pragma once

#include "gui/raster/MBitmap.h"
#include "gui/raster/MColorOp.h"

class MAlphaMask;

// Which pixels belong to each shape and each transfer. Nothing here writes outside the target's clip rectangle or reads
// outside a source. Controls don't call these: they paint through an MDrawer.
namespace MBitmapRaster {

// Rectangles.cpp
void FillRectangle(MBitmap& target, const MRect& rect, MColor color, MColorOp mode);
void Rectangle(MBitmap& target, const MRect& rect, MColor color, MColorOp mode); // the outline
// Modulate a row or column between two ends, given in either order, and set the alpha of its pixels to storedAlpha.
void ModulateRow(MBitmap& target, int x1, int y, int x2, MColor color, std::uint8_t storedAlpha);
void ModulateColumn(MBitmap& target, int x, int y1, int y2, MColor color, std::uint8_t storedAlpha);
// In both numbers 255 stands for 1: a contrast of 255 and a brightness of 0 change nothing.
void ChangeContrastBrightness(MBitmap& target, int contrast, int brightness);

// RoundShapes.cpp. The radius of corners is cut to half the shorter side.
void Circle(MBitmap& target, MPoint center, int radius, MColor color, MColorOp mode);
void FillCircle(MBitmap& target, MPoint center, int radius, MColor color, MColorOp mode);
void RoundRectangle(MBitmap& target, const MRect& rect, int radius, MColor color, MColorOp mode);
void FillRoundRectangle(MBitmap& target, const MRect& rect, int radius, MColor color, MColorOp mode);

// Lines.cpp. All are antialiased. Line draws both end pixels; LineF takes a sample every pixel along the line.
void Line(MBitmap& target, MPoint from, MPoint to, MColor color, MColorOp mode);
void LineF(MBitmap& target, MPointD from, MPointD to, MColor color, MColorOp mode);
// Blends the first colour where x + y is even and the second elsewhere.
void DottedLine(MBitmap& target, MPoint from, MPoint to, MColor even, MColor odd);

// Curves.cpp. Antialiased and alpha-blended; whole numbers are the middles of pixels. See MDrawer.
void SmoothLine(MBitmap& target, std::span<const MPointD> points, double width, MColor color);
void FillColumns(MBitmap& target, int left, std::span<const double> ends, double base, MColor color);

// Polygon.cpp. The outline belongs to the polygon, and is not antialiased.
void FillPolygon(MBitmap& target, std::span<const MPoint> points, MColor color, MColorOp mode);

// Blits.cpp. `from` is the source's pixel for the top left corner of the destination.
void BitBlt(MBitmap& target, const MRect& destination, const MBitmap& source, MPoint from, int alpha, MColorOp mode);
void AlphaMask(
    MBitmap& target, const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode);
// Repeats a tile from the top left corner of the destination on.
void PatBlt(
    MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& tile, int alpha, MColorOp mode);

// Stretches.cpp. Bilinear; the first and last pixels of the destination show the first and last ones of the part.
enum class Scaling { Both, Horizontal, Vertical }; // along the other axis the part is repeated
void StretchBlt(MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& part, int alpha,
    MColorOp mode, Scaling scaling = Scaling::Both);

// Pictures as surfaces take them (see MBitmap::Kind): laid over the target, or copied. These scale without losing
// brightness or opacity, and give every pixel of the part the same room.
void BlitOver(MBitmap& target, const MRect& destination, const MBitmap& source, MPoint from, int alpha);
void TileOver(MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& tile, int alpha);
void StretchOver(
    MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& part, int alpha, Scaling scaling);
void StretchCopy(MBitmap& target, const MRect& destination, const MBitmap& source, const MRect& part);

} // namespace MBitmapRaster
