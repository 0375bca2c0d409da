/*
 * Gives code that draws from (0, 0) a place inside a larger drawing. Positions go to `inner` with
 * `origin` added, and the clip rectangle comes back with it subtracted. Fonts, colours, metrics
 * and scaling are those of `inner`, and the pen, the clipping and the draw state are kept there
 * too, so a change made through this object is a change to `inner`.
 */
#pragma once

#include "gui/draw/MDrawer.h"

// Draws through another drawer, in which its own (0, 0) lies at `origin`. It clips nothing itself.
class MOffsetDrawer : public MDrawer {
public:
    // A width or height of 0 reaches as far as the inner drawer does.
    MOffsetDrawer(MDrawer& inner, MPoint origin, MSize size = {})
        : inner(inner)
        , origin(origin)
        , size(size)
    {
        // Copied once at construction, unlike the settings below, which are asked of `inner` at
        // each call.
        SetTextShadowAlpha(inner.GetTextShadowAlpha());
    }

    MSize GetSize() const override;
    // The reverse of SetClipRect, so that a rectangle read here can be set again later. With an
    // origin of (10, 20), an inner clip that starts at (10, 20) starts at (0, 0) here.
    MRect GetClipRect() const override { return inner.GetClipRect().Moved(-origin); }
    // The clip outlasts this object, so whoever narrows it for a while has to put the earlier one
    // back.
    void SetClipRect(const MRect& rect) override { inner.SetClipRect(rect.Moved(origin)); }

    const MBitmap& GetIcon(MStdIcon icon) const override { return inner.GetIcon(icon); }
    const MBitmap& GetBitmap(MStdBitmap bitmap) const override { return inner.GetBitmap(bitmap); }
    const MFont& GetFont(MStdFont font = controlFont) const override { return inner.GetFont(font); }
    MColor GetColor(MStdColor color) const override { return inner.GetColor(color); }
    int GetMetric(MLayoutSpace metric) const override { return inner.GetMetric(metric); }
    int GetEnabledAlpha() const override { return inner.GetEnabledAlpha(); }
    int ResizeX(int length) const override { return inner.ResizeX(length); }
    int ResizeY(int length) const override { return inner.ResizeY(length); }
    MDrawState GetState() const override { return inner.GetState(); }
    void SetState(MDrawState state) override { inner.SetState(state); }

    void BitBlt(const MRect& destination, const MBitmap& source, MPoint from = {}, Alpha alpha = 255,
        MColorOp mode = blend) override;
    void AlphaMask(
        const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode = blend) override;
    void StretchBlt(const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255,
        MColorOp mode = blend) override;

    // Both ends of a line must be moved alike: with an origin of (10, 20), MoveTo (0, 0) and
    // LineTo (5, 0) draw from (10, 20) to (15, 20).
    void MoveTo(MPoint point) override { inner.MoveTo(ToInner(point)); }
    void LineTo(MPoint point, MColor color, MColorOp mode = blend) override;
    void MoveToF(MPointD point) override { inner.MoveToF(ToInner(point)); }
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

    MColor GetPixel(MPoint point) const override { return inner.GetPixel(ToInner(point)); }
    void SetPixel(MPoint point, MColor color) override { inner.SetPixel(ToInner(point), color); }

private:
    MPoint ToInner(MPoint point) const;
    // Needs no clamping, as floating point holds sums far beyond the range of int.
    MPointD ToInner(MPointD point) const { return { point.x + origin.x, point.y + origin.y }; }

    // Not owned: it must outlive this object.
    MDrawer& inner;
    MPoint origin;
    MSize size;
};
