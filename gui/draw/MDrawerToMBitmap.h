/*
 * Implements the drawer's interface on top of one bitmap, which is held by reference for the
 * drawer's whole life. Size and clip rectangle are read from and written to that bitmap, so the
 * drawer's own state is just its two pens. The short methods are answered here, and the drawing
 * goes to the raster routines.
 */
#pragma once

#include "gui/draw/MDrawer.h"
#include "gui/raster/MBitmap.h"

// Draws into a bitmap, which outlives it and keeps the clip rectangle. It has no style.
class MDrawerToMBitmap : public MDrawer {
public:
    // Makes a drawer that draws nowhere, for measuring.
    MDrawerToMBitmap()
        : target(nowhere)
    {
    }
    // In the initializer the outer `target` is the member and the inner one the parameter.
    // `nowhere` is then left unused.
    explicit MDrawerToMBitmap(MBitmap& target)
        : target(target)
    {
    }

    // A const drawer still hands out a bitmap that can be changed, because const doesn't reach
    // through the reference.
    MBitmap& GetTarget() const { return target; }

    MSize GetSize() const override { return target.GetSize(); }
    MRect GetClipRect() const override { return target.GetClipRect(); }
    // Two drawers on the same bitmap share this rectangle: setting it through one also clips the
    // other.
    void SetClipRect(const MRect& rect) override { target.SetClipRect(rect); }

    void BitBlt(const MRect& destination, const MBitmap& source, MPoint from = {}, Alpha alpha = 255,
        MColorOp mode = blend) override;
    void AlphaMask(
        const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode = blend) override;
    void StretchBlt(const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255,
        MColorOp mode = blend) override;
    void PatBlt(const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255,
        MColorOp mode = blend) override;
    void StretchBltH(const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255,
        MColorOp mode = blend) override;
    void StretchBltV(const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255,
        MColorOp mode = blend) override;

    // Sets only the pen of LineTo; LineToF goes on from `finePen`.
    void MoveTo(MPoint point) override { pen = point; }
    void LineTo(MPoint point, MColor color, MColorOp mode = blend) override;
    void MoveToF(MPointD point) override { finePen = point; }
    void LineToF(MPointD point, MColor color, MColorOp mode = blend) override;
    void SmoothLine(std::span<const MPointD> points, double width, MColor color) override;
    void FillColumns(int left, std::span<const double> ends, double base, MColor color) override;

    void Rectangle(const MRect& rect, MColor color, MColorOp mode = blend) override;
    void FillRectangle(const MRect& rect, MColor color, MColorOp mode = blend) override;
    void RoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode = blend) override;
    void FillRoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode = blend) override;
    void Circle(MPoint center, int radius, MColor color, MColorOp mode = blend) override;
    void FillCircle(MPoint center, int radius, MColor color, MColorOp mode = blend) override;
    void FillPolygon(std::span<const MPoint> points, MColor color, MColorOp mode = blend) override;

    MColor GetPixel(MPoint point) const override;
    void SetPixel(MPoint point, MColor color) override;

private:
    // Must be true before an "Over" routine is called, since those can't be told any other mode.
    bool LaysOver(MColorOp mode) const { return mode == blend && target.IsSurface(); }

    // The default constructor binds `target` to this member, so the reference always has a bitmap.
    // The base class forbids copies, whose `target` would otherwise refer to the first drawer's
    // `nowhere`.
    MBitmap nowhere;
    MBitmap& target;
    MPoint pen;
    MPointD finePen;
};
