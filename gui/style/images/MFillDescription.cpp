/*
 * Reads and paints the flat part of a state: a filled shape, plain, rounded or with a gradient,
 * and an outline around it. Read changes only what the element mentions, so it can be called for a
 * set and then, on a copy, for each state. Paint fades both colours by the state's alpha, and
 * leaves the description's own alpha to the pictures.
 */
#include "gui/style/images/MFillDescription.h"

#include "gui/raster/Blend.h"
#include "gui/style/definition/Attributes.h"

namespace {

// Dark colours get lighter, and light ones darker.
MColor GetMiddleColor(MColor color, std::uint8_t step)
{
    // The brightness is the largest channel, so scaling all three by wanted / brightness keeps the
    // hue, and none exceeds the wanted value. With a step of 16, (100, 50, 0) becomes (116, 58,
    // 0), and (200, 100, 0) becomes (184, 92, 0).
    const int brightness = color.ToHSV().value;
    // Black can't be scaled, and would divide by zero; it becomes a grey of the step's brightness.
    if (brightness == 0)
        return { step, step, step, color.alpha };
    const auto wanted = std::uint8_t(brightness < 128 ? brightness + step : brightness - step);
    for (std::uint8_t* channel : { &color.red, &color.green, &color.blue })
        *channel = std::uint8_t(*channel * wanted / brightness);
    return color;
}

void FillWithGradient(MDrawer& drawer, const MRect& area, MColor ends, MColor middle, MColorOp op)
{
    // Edges are inclusive: rows 0 to 9 split into 0 to 4 and 5 to 9. No row is painted twice,
    // which would show with translucent colours.
    const int split = (area.top + area.Bottom()) / 2;
    const MRect upper = MRect::FromEdges(area.left, area.top, area.Right(), split);
    const MRect lower = MRect::FromEdges(area.left, split + 1, area.Right(), area.Bottom());
    drawer.FillRectangleGradient(upper, ends, middle, MGradientDirection::TopToBottom, op);
    drawer.FillRectangleGradient(lower, middle, ends, MGradientDirection::TopToBottom, op);
}

} // namespace

void MFillDescription::Read(const MXMLElement& element)
{
    size = { ReadInteger(element, "width", size.width), ReadInteger(element, "height", size.height) };
    minimalSizeByCorners = ReadFlag(element, "minimalsizebycorners", minimalSizeByCorners);
    cornerSize = ReadInteger(element, "cornersize", cornerSize);
    op = ReadEnum(element, "op", op);
    alpha = ReadByte(element, "alpha", alpha);
    color = ReadColor(element, "color", color);
    outline = ReadColor(element, "rectanglecolor", outline);
    inset = { ReadInteger(element, "rectangleborderx", inset.width),
        ReadInteger(element, "rectanglebordery", inset.height) };
    // Falls back to the default and not to the present value, so a state doesn't inherit the
    // gradient of its set.
    gradient = ReadByte(element, "Gradient", MFillDescription().gradient);
}

void MFillDescription::Paint(MDrawer& drawer, const MRect& area, std::uint8_t stateAlpha) const
{
    const MRect shape = area.Shrunk(inset.width, inset.height);
    if (shape.IsEmpty())
        return;
    if (color.alpha != 0) {
        const MColor shown = Faded(color, stateAlpha);
        if (cornerSize >= 1)
            drawer.FillRoundRectangle(shape, cornerSize, shown, op);
        else if (gradient != 0)
            FillWithGradient(drawer, shape, shown, GetMiddleColor(shown, gradient), op);
        else
            drawer.FillRectangle(shape, shown, op);
    }
    if (outline.alpha != 0) {
        if (cornerSize >= 1)
            drawer.RoundRectangle(shape, cornerSize, Faded(outline, stateAlpha), op);
        else
            drawer.Rectangle(shape, Faded(outline, stateAlpha), op);
    }
}
