#include "editors/shapes/color/PaintColorMap.h"

#include "gui/draw/MDrawer.h"

void PaintColorMap(MDrawer& drawer, const MValueToColor* colors, const MRect& gradient, const MRect& area)
{
    if (area.IsEmpty())
        return;
    drawer.FillRectangle(area, MColor::FromRGB(0));
    for (int y = area.top | 1; y <= area.Bottom(); y += 2)
        for (int x = area.left | 1; x <= area.Right(); x += 2)
            drawer.SetPixel({ x, y }, MColor::FromRGB(0xFFFFFF));
    if (colors == nullptr)
        return;
    for (int x = area.left; x <= area.Right(); ++x)
        drawer.FillRectangle(
            { x, area.top, 1, area.height }, MapToColor(*colors, double(x - gradient.left) / gradient.width));
}
