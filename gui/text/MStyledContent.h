/*
 * Adapts a parsed document to the MContentPainter interface: calls are passed on with the
 * content's font, and for painting with its colour too. The document is held by reference and must
 * outlive this object.
 */
#pragma once

#include "gui/draw/TextLayout.h"
#include "gui/raster/Blend.h"
#include "gui/text/MContentData.h"
#include "gui/text/MContentPainter.h"
#include "gui/text/MSTML.h"

// Measures and paints a content's styled text. It lives for one call.
class MStyledContent : public MContentPainter {
public:
    // Without a font the normal one is used. The text's alpha goes into the colour here, so
    // painting needs no separate alpha.
    MStyledContent(MSTML& document, const MContentData& content)
        : document(document)
        , font(content.font.value_or(MStdFont::Normal))
        , color(Faded(content.color.value_or(MColor{}), content.textAlpha))
    {
    }

    void Paint(MDrawer& drawer, const MRect& area) const override { document.PaintText(drawer, area, { font, color }); }
    MSize Measure(const MDrawer& drawer) const override
    {
        // Beside a tall picture a text may wrap at no cost in height.
        const int height = MeasureForWidth(drawer, unlimitedExtent).height;
        // The height without wrapping is found first, then a width that keeps to it.
        return { GetWidthForHeight(drawer, height), height };
    }
    bool CanWrap() const override { return document.CanWrap(); }
    MSize MeasureForWidth(const MDrawer& drawer, int width) const override
    {
        return document.MeasureText(drawer, width, font);
    }
    int GetWidthForHeight(const MDrawer& drawer, int height) const override
    {
        return document.GetWidthForHeight(drawer, height, font);
    }
    int GetMinimalWidth(const MDrawer& drawer) const override { return document.GetMinimalWidth(drawer, font); }

private:
    MSTML& document;
    MStdFont font;
    MColor color;
};
