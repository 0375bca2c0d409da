#include "gui/controls/MStaticAxis.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/Blend.h"

MStaticAxis::MStaticAxis(MControl* parent, MString name, Arrange arrange)
    : MControl(parent, std::move(name))
    , arrange(std::move(arrange))
{
    options.tabStop = false;
    options.partOfParent = true;
    layout.minimalClientSize = { 12, 12 };
    SetControlType(MControlType::Static);
    SetFont(MStdFont::Small);
    ApplyStyleDefaultSize();
}

void MStaticAxis::Paint(MDrawer& drawer)
{
    if (!arrange)
        return;
    const MRect& strip = GetClientRect();
    const MAxis axis = strip.width > strip.height ? MAxis::Horizontal : MAxis::Vertical;
    const MAxis across = Across(axis);
    const int tickStart
        = Along(across, strip.Position()) + (ticksAtStart ? 0 : Along(across, strip.Size()) - tickLength);
    const MRect ticks = SliceAlong(across, strip, tickStart, tickLength);
    const MColor tickColor = Faded(drawer.GetColor(MStdColor::Light), 160);

    for (Label& label : arrange(drawer, strip, axis, labelSpacing)) {
        if (showTicks)
            drawer.FillRectangle(SliceAlong(axis, ticks, label.position, 1), tickColor);
        if (axis == MAxis::Vertical && !ticksAtStart)
            label.content.alignment = MAlignment::Right;
        label.content.Paint(drawer, label.area);
    }
}
