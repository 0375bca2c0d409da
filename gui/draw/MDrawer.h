#pragma once

#include "gui/draw/MBitmapFill.h"
#include "gui/draw/MDrawState.h"
#include "gui/draw/MPlacement.h"
#include "gui/draw/MTextFlags.h"
#include "gui/raster/MColorOp.h"
#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

#include <span>

class MAlphaMask;
class MBitmap;
class MFont;
class MString;
struct MFontGlyph;
enum class MLayoutSpace;
enum class MStdBitmap;
enum class MStdColor;
enum class MStdFont;
enum class MStdIcon;

enum class MGradientDirection { TopToBottom, LeftToRight };

// The interface through which every control, graph and style paints. The alpha of a colour is the opacity of what is
// drawn with it. An operation that can't draw (nothing inside the clip rectangle, an empty picture, the mode None)
// changes nothing.
class MDrawer {
public:
    using Alpha = std::uint8_t;
    static constexpr MColorOp blend = MColorOp::Alphablend;
    static constexpr auto controlFont = MStdFont(-1); // stands for the font that the control has chosen

    MDrawer() = default;
    MDrawer(const MDrawer&) = delete;
    MDrawer& operator=(const MDrawer&) = delete;
    virtual ~MDrawer() = default;

    virtual MSize GetSize() const = 0;
    int GetWidth() const { return GetSize().width; }
    int GetHeight() const { return GetSize().height; }
    virtual MRect GetClipRect() const = 0;
    virtual void SetClipRect(const MRect& rect) = 0;

    // The style's answers for the control that is painted, in its state. A drawer without a style raises.
    virtual const MBitmap& GetIcon(MStdIcon icon) const;
    virtual const MBitmap& GetBitmap(MStdBitmap bitmap) const;
    virtual const MFont& GetFont(MStdFont font = controlFont) const;
    virtual MColor GetColor(MStdColor color) const;
    virtual int GetMetric(MLayoutSpace metric) const;
    virtual int GetEnabledAlpha() const;
    virtual int ResizeX(int size) const;
    virtual int ResizeY(int size) const;
    virtual MDrawState GetState() const;
    virtual void SetState(MDrawState state);

    // Pictures. `from` is the source's pixel for the top left corner of the destination; BitBlt in Copy ignores the
    // alpha.
    virtual void BitBlt(
        const MRect& destination, const MBitmap& source, MPoint from = {}, Alpha alpha = 255, MColorOp mode = blend)
        = 0;
    virtual void AlphaMask(
        const MRect& destination, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode = blend)
        = 0;
    virtual void StretchBlt(
        const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255, MColorOp mode = blend)
        = 0;
    // PatBlt tiles the part in both directions. StretchBltH and StretchBltV stretch it in one and tile it in the other.
    virtual void PatBlt(
        const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255, MColorOp mode = blend);
    virtual void StretchBltH(
        const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255, MColorOp mode = blend);
    virtual void StretchBltV(
        const MRect& destination, const MBitmap& source, const MRect& part, Alpha alpha = 255, MColorOp mode = blend);
    void DrawBitmapFill(const MRect& destination, const MBitmap& source, const MRect& part, MBitmapFill fill,
        Alpha alpha = 255, MColorOp mode = blend);
    // Draws the part at a placement. If it is too large, it is shrunk and keeps its aspect ratio.
    void AlignedStretchBlt(const MRect& destination, const MBitmap& source, const MRect& part,
        MPlacement placement = MPlacement::Center, Alpha alpha = 255, MColorOp mode = blend);

    // Text. The area decides where lines break and which one is the last, but only the clip rectangle cuts.
    void AlignedTextOut(const MFont& font, const MRect& area, const MString& text, MTextFlags flags, MColor color,
        MColorOp mode = blend);
    void DrawGlyph(const MFontGlyph& glyph, MPoint onBaseline, MColor color, MColorOp mode = blend);
    // The opacity of the shadow that AlignedTextOut draws under all but the smallest text, in the opposite colour.
    Alpha GetTextShadowAlpha() const { return textShadowAlpha; }
    void SetTextShadowAlpha(Alpha alpha) { textShadowAlpha = alpha; }

    // Lines start at the pen and move it to their end; a line of length 0 isn't drawn. The integer and the fractional
    // functions each have their own pen.
    virtual void MoveTo(MPoint point) = 0;
    virtual void LineTo(MPoint point, MColor color, MColorOp mode = blend) = 0;
    virtual void MoveToF(MPointD point) = 0;
    virtual void LineToF(MPointD point, MColor color, MColorOp mode = blend) = 0;
    // The last point isn't joined to the first.
    void PolyLine(std::span<const MPoint> points, MColor color, MColorOp mode = blend);

    // Curves with smooth edges; whole numbers are the middles of pixels. A line has round ends and joints, so a single
    // point gives a disc as wide as the line. Segments with a NaN end are left out.
    virtual void SmoothLine(std::span<const MPointD> points, double width, MColor color) = 0;
    // Column left + i is filled from the row `base` to the row ends[i], upwards or downwards.
    virtual void FillColumns(int left, std::span<const double> ends, double base, MColor color) = 0;

    // Shapes. The functions without "Fill" draw only the outline.
    virtual void Rectangle(const MRect& rect, MColor color, MColorOp mode = blend) = 0;
    virtual void FillRectangle(const MRect& rect, MColor color, MColorOp mode = blend) = 0;
    void FillRectangleGradient(
        const MRect& rect, MColor first, MColor last, MGradientDirection direction, MColorOp mode = blend);
    virtual void RoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode = blend) = 0;
    virtual void FillRoundRectangle(const MRect& rect, int radius, MColor color, MColorOp mode = blend) = 0;
    virtual void Circle(MPoint center, int radius, MColor color, MColorOp mode = blend) = 0;
    virtual void FillCircle(MPoint center, int radius, MColor color, MColorOp mode = blend) = 0;
    virtual void FillPolygon(std::span<const MPoint> points, MColor color, MColorOp mode = blend) = 0;

    // Read and write a pixel with its alpha, without blending. Pixels outside the clip rectangle read as opaque black.
    virtual MColor GetPixel(MPoint point) const = 0;
    virtual void SetPixel(MPoint point, MColor color) = 0;

private:
    Alpha textShadowAlpha = 0;
};
