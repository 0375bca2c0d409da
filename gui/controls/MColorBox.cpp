#include "gui/controls/MColorBox.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"

MColorBox::MColorBox(MControl* parent, MString name, MContentData content)
    : MStatic(parent, std::move(name), std::move(content))
{
    SetControlType(MControlType::NoBackground);
}

MSize MColorBox::GetContentSize()
{
    return content.IsEmpty() ? MSize{ 1, 1 } : MStatic::GetContentSize();
}

// The box keeps its own colour even among controls whose colours are inverted.
MControlLook MColorBox::GetLook() const
{
    MControlLook look = MStatic::GetLook();
    look.invertedColors = false;
    return look;
}

void MColorBox::Paint(MDrawer& drawer)
{
    const MRect box = GetClientRect().Shrunk(margin, margin);
    const MColor fill = Faded(Faded(color.value_or(drawer.GetColor(colorId)), opacity), drawer.GetEnabledAlpha());
    if (cornerRadius == 0)
        drawer.FillRectangle(box, fill);
    else
        drawer.FillRoundRectangle(box, cornerRadius, fill);
    if (!content.IsEmpty())
        MStatic::Paint(drawer);
}
