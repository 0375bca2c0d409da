#include "gui/text/TextColors.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"

namespace {

MColor GetShade(MColor color)
{
    const int brightest = std::max({ color.red, color.green, color.blue });
    const int shaded = brightest < 128 ? brightest + 16 : brightest - 16;
    const auto scale
        = [&](int channel) { return std::uint8_t(brightest == 0 ? shaded : channel * shaded / brightest); };
    return { scale(color.blue), scale(color.green), scale(color.red), color.alpha };
}

} // namespace

MColor GetInk(const MDrawer& drawer, MStdColor id, bool inverted)
{
    const MColor color = drawer.GetColor(id);
    return inverted ? Inverted(color) : color;
}

MColor GetLetterColor(const MDrawer& drawer, MStdColor id)
{
    constexpr std::uint8_t legibleOnLight = 140;
    const MColor color = drawer.GetColor(id);
    if (id != MStdColor::Highlight || drawer.GetColor(MStdColor::Text).ToHSV().value > legibleOnLight)
        return color;
    MColor::HSV hsv = color.ToHSV();
    if (hsv.value > legibleOnLight) {
        hsv.saturation = std::uint8_t(std::min(2 * hsv.saturation, 255));
        hsv.value = legibleOnLight;
    }
    return MColor::FromHSV(hsv, color.alpha);
}

MColor InvertBrightness(MColor color)
{
    MColor::HSV hsv = color.ToHSV();
    hsv.value = 255 - hsv.value;
    return MColor::FromHSV(hsv, color.alpha);
}

void FillShaded(MDrawer& drawer, const MRect& area, MColor color)
{
    if (area.IsEmpty())
        return;
    const MColor shade = GetShade(color);
    const int upper = (area.height + 1) / 2;
    drawer.FillRectangleGradient(
        { area.left, area.top, area.width, upper }, color, shade, MGradientDirection::TopToBottom);
    drawer.FillRectangleGradient({ area.left, area.top + upper, area.width, area.height - upper }, shade, color,
        MGradientDirection::TopToBottom);
}
