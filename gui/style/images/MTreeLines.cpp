#include "gui/style/images/MTreeLines.h"

#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/raster/MBitmapRaster.h"
#include "gui/style/definition/Attributes.h"

void MTreeLines::Read(const MXMLElement& element, const MStyleSource& source)
{
    lineColor = ReadColor(element, "linecolor", lineColor);
    fillColor = ReadColor(element, "fillcolor", fillColor);
    crossOffset = ReadInteger(element, "parentcrossoffset", crossOffset);
    if (const MString* id = element.FindAttribute("iconcollapsed"))
        collapsedIcon = source.LoadPicture(*id);
    if (const MString* id = element.FindAttribute("iconexpanded"))
        expandedIcon = source.LoadPicture(*id);
}

void MTreeLines::DrawExpander(
    const MStyle& style, MDrawer& drawer, const MRect& area, MPoint center, bool expanded) const
{
    const MDrawState state = drawer.GetState();
    if (const MBitmap& icon = expanded ? expandedIcon : collapsedIcon; !icon.IsEmpty()) {
        const MPoint corner = center - MPoint{ icon.GetWidth() / 2, icon.GetHeight() / 2 };
        const std::uint8_t alpha = style.ApplyStateAlpha(MColor::FromRGB(0), state).alpha;
        return drawer.BitBlt(MRect::At(corner, icon.GetSize()), icon, {}, alpha);
    }

    const MColor line = style.ApplyStateAlpha(lineColor, state);
    const MPoint middle{ (area.left + area.Right()) / 2, (area.top + area.Bottom()) / 2 };
    const int radius = area.width / 2 - 2;
    drawer.FillCircle(middle, radius, style.ApplyStateAlpha(fillColor, state));
    drawer.Circle(middle, radius, line);
    drawer.MoveTo({ area.left + crossOffset, center.y });
    drawer.LineTo({ area.Right() - crossOffset - 1, center.y }, line);
    if (!expanded) {
        drawer.MoveTo({ center.x, area.Bottom() - crossOffset - 1 });
        drawer.LineTo({ center.x, area.top + crossOffset }, line);
    }
}

void MTreeLines::DrawLine(const MStyle& style, MDrawer& drawer, MPoint from, MPoint to) const
{
    // The dots of all rows keep in step because they go by the pixels of the control's own bitmap.
    const auto* own = dynamic_cast<MDrawerToMBitmap*>(&drawer);
    if (!own)
        return;
    const MColor strong = style.ApplyStateAlpha(lineColor, drawer.GetState());
    MBitmapRaster::DottedLine(
        own->GetTarget(), from, to, strong, strong.WithAlpha(std::uint8_t((strong.alpha + 1) / 2)));
}
