/*
 * Gives objects their shared sizing and placing. Paint enlarges the natural size to what the
 * markup asks for, aligns it in the box, cuts it to the box and hands a non-empty area to the
 * derived class's PaintObject.
 */
#include "gui/text/MSTMLObject.h"

#include "gui/draw/MDrawer.h"
#include "gui/text/MSTMLAttributes.h"

namespace {

// Horizontal and vertical alignment alike count start, middle, end.
template <typename Alignment>
int GetOffset(Alignment alignment, int spare)
{
    // An object larger than its box has no spare room and stays at the start. With 10 to spare,
    // the centre gives (10 - 1) / 2 = 4 and the end gives 10.
    if (spare <= 0 || alignment == Alignment{})
        return 0;
    return alignment == Alignment::Center ? (spare - 1) / 2 : spare;
}

} // namespace

void MSTMLObject::Read(const MSTMLAttributes& attributes)
{
    attributes.Read("width", width);
    attributes.Read("height", height);
    attributes.Read("align", alignment);
    attributes.Read("valign", verticalAlignment);
}

MSize MSTMLObject::Measure(const Context& context, int)
{
    // Only the markup's height counts here; its width takes effect in Paint, where the box is
    // known.
    return GetNaturalSize(context).AtLeast({ 0, height.GetHeight(context.style) });
}

void MSTMLObject::Paint(const Context& context, MDrawer& drawer, const MRect& box, bool inverted)
{
    const MSize size
        = GetNaturalSize(context).AtLeast({ width.FitWidth(drawer, box.width), height.FitHeight(drawer, box.height) });
    const MPoint offset{ GetOffset(alignment, box.width - size.width),
        GetOffset(verticalAlignment, box.height - size.height) };
    const MRect area = MRect::At(box.Position() + offset, size.AtMost(box.Size()));
    if (!area.IsEmpty())
        PaintObject(context, drawer, area, inverted);
}
