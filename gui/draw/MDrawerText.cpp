/*
 * Lays out a text with a line breaker and paints it glyph by glyph, each as an alpha mask placed
 * relative to its baseline. AlignedTextOut runs the whole layout twice when there is a shadow,
 * first for the shadow and then for the text, which therefore lies on top. The painting itself is
 * left to the virtual AlphaMask.
 */
#include "gui/draw/MDrawer.h"

#include "core/MGuard.h"
#include "gui/draw/MLineBreaker.h"
#include "gui/draw/MPlainTextCursor.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MAlphaMask.h"
#include "gui/raster/PixelRuns.h"

namespace {

constexpr int tallestWithoutShadow = 10; // a shadow would only blur such small text

void DrawLines(MDrawer& drawer, const MFont& font, const MRect& area, const MString& text, MTextFlags flags,
    MColor color, MColorOp mode)
{
    using Lines = MLineBreaker<MPlainTextCursor>;
    Lines lines({ font, text }, area.width, flags);

    // A text that is too high starts at the top, whatever the flags.
    int top = area.top;
    if (HasFlag(flags, MTextFlags::Middle) || HasFlag(flags, MTextFlags::Bottom)) {
        // The measuring runs on a copy, so that `lines` still stands before the first line when
        // the drawing starts.
        const int height
            = HasFlag(flags, MTextFlags::SingleLine) ? font.GetLineHeight() : Lines(lines).MeasureLines().height;
        // In an area of 40 pixels, a text of 30 leaves 10: Middle moves it down by 5, Bottom by
        // 10.
        const int spare = std::max(area.height - height, 0);
        top += HasFlag(flags, MTextFlags::Middle) ? spare / 2 : spare;
    }

    // The first line is drawn even in an area without height.
    while (lines.NextLine()) {
        lines.PlaceLine([&](const MPlainTextCursor& cursor, int x, int) {
            drawer.DrawGlyph(
                font.GetGlyph(cursor.GetCharacter()), { area.left + x, top + font.GetAscent() }, color, mode);
        });
        top += font.GetLineHeight();
        if (top > area.Bottom())
            break;
    }
}

} // namespace

void MDrawer::AlignedTextOut(
    const MFont& font, const MRect& area, const MString& text, MTextFlags flags, MColor color, MColorOp mode)
{
    if (color.alpha == 0 || !IsDrawingMode(mode))
        return;
    MGuard("MDrawer::AlignedTextOut", [&] {
        const MColor shadow = Faded(Inverted(color), textShadowAlpha);
        if (shadow.alpha != 0 && font.GetLineHeight() > tallestWithoutShadow)
            DrawLines(*this, font, area.Moved({ 1, 1 }), text, flags, shadow, mode);
        DrawLines(*this, font, area, text, flags, color, mode);
    });
}

void MDrawer::DrawGlyph(const MFontGlyph& glyph, MPoint onBaseline, MColor color, MColorOp mode)
{
    // A glyph without a mask, such as a blank, only takes up its advance.
    if (glyph.mask)
        AlphaMask(MRect::At(onBaseline + glyph.offset, glyph.mask->GetSize()), *glyph.mask, {}, color, mode);
}
