/*
 * Keeps a markup text with the items parsed from it, and passes each measuring or painting call on
 * to these items. Such a call first opens a pass through BeginPass, whose new number separates its
 * cached measurements from those of earlier calls. PaintText lays the items out before it paints
 * them, because painting relies on the heights that the layout stored.
 */
#include "gui/text/MSTML.h"

#include "core/MException.h"
#include "gui/draw/MDrawer.h"
#include "gui/text/MSTMLParser.h"

void MSTML::SetText(const MString& markup, Lines lines)
{
    items = {};
    // The source is stored before parsing, which may raise, so that Clone can parse the same
    // markup again even when it is broken.
    source = markup;
    sourceLines = lines;
    MMLReader reader(markup);
    MSTMLParser(items, lines == Lines::Single).Parse(reader);
}

MSTML MSTML::Clone() const
{
    MSTML copy;
    copy.images = images;
    try {
        // The items are owned through unique pointers and can't be copied, so the copy parses its
        // own.
        copy.SetText(source, sourceLines);
    } catch (const MException&) {
        // With broken markup, the copy gets the same partial text as the original.
    }
    return copy;
}

void MSTML::AddImage(std::uint32_t key, MImageSource image)
{
    images.emplace(key, std::move(image));
}

const MImageSource* MSTML::FindImage(std::uint32_t key) const
{
    const auto found = images.find(key);
    return found != images.end() ? &found->second : nullptr;
}

MSTMLPaintContext MSTML::BeginPass(const MDrawer& drawer, MStdFont font, MColor color)
{
    return { *this, drawer, font, color, ++passes };
}

MSize MSTML::MeasureText(const MDrawer& drawer, int width, MStdFont font)
{
    return items.Measure(BeginPass(drawer, font), LimitExtent(width));
}

int MSTML::GetMinimalWidth(const MDrawer& drawer, MStdFont font)
{
    return items.GetMinimalWidth(BeginPass(drawer, font));
}

int MSTML::GetWidthForHeight(const MDrawer& drawer, int height, MStdFont font)
{
    const MSTMLPaintContext context = BeginPass(drawer, font);
    int fitting = items.Measure(context, unlimitedExtent).width;
    // Halves the range until its ends are neighbours. `fitting` moves only to widths that were
    // measured to fit: between 40 and 100 it tries 70, and if that fits, 55. All steps share one
    // context, so measurements cached for this pass stay usable.
    for (int narrow = items.GetMinimalWidth(context); fitting - narrow > 1;) {
        const int middle = (narrow + fitting) / 2;
        (items.Measure(context, middle).height <= height ? fitting : narrow) = middle;
    }
    return fitting;
}

void MSTML::PaintText(MDrawer& drawer, const MRect& area, const Look& look)
{
    const MSTMLPaintContext context
        = BeginPass(drawer, look.font, look.color.alpha != 0 ? look.color : drawer.GetColor(MStdColor::Text));
    items.Layout(context, LimitExtent(area.width), LimitExtent(area.height));
    items.Paint(context, drawer, area, look.inverted);
}
