/*
 * Derives text colours from those of the style, for inverted text and for legibility.
 */
#include "gui/text/TextColors.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"

MColor GetInk(const MDrawer& drawer, MStdColor id, bool inverted)
{
    const MColor color = drawer.GetColor(id);
    return inverted ? Inverted(color) : color;
}

MColor GetLetterColor(const MDrawer& drawer, MStdColor id)
{
    constexpr std::uint8_t legibleOnLight = 140;
    const MColor color = drawer.GetColor(id);
    // Only the highlight changes, and only if the style's text is dark.
    if (id != MStdColor::Highlight || drawer.GetColor(MStdColor::Text).ToHSV().value > legibleOnLight)
        return color;
    MColor::HSV hsv = color.ToHSV();
    if (hsv.value > legibleOnLight) {
        // A saturation of 100 and a brightness of 220 become 200 and 140.
        hsv.saturation = std::uint8_t(std::min(2 * hsv.saturation, 255));
        hsv.value = legibleOnLight;
    }
    return MColor::FromHSV(hsv, color.alpha);
}

// A brightness of 200 becomes 55, and alpha stays as it is.
MColor InvertBrightness(MColor color)
{
    MColor::HSV hsv = color.ToHSV();
    hsv.value = 255 - hsv.value;
    return MColor::FromHSV(hsv, color.alpha);
}
