#include "gui/text/FillShaded.h"

#include "gui/draw/MDrawer.h"

#include <algorithm>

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
