/*
 * Stacks its controls in the whole area and returns an empty rectangle, so a layout added after it
 * gets no room. For the size pass, it asks for their thickness across the axis and for the sum of
 * their extents along it.
 */
#include "gui/window/layouts/MLayoutClient.h"

#include "gui/window/MControl.h"

MRect MLayoutClient::Arrange(const MRect& area)
{
    Stack(area);
    return {};
}

void MLayoutClient::ComputeSize(MSizeNeeds& needs, Measure measure)
{
    if (GetVisibleControls().empty())
        return;
    const int thickness = GetThickness(measure);
    const Sums sums = Accumulate(thickness, measure);
    needs.Consume(Across(axis), thickness + GetSpacing());
    needs.Require(axis, GetMinimalExtent(sums.fixed + sums.plasticWithRatio, sums.ratio, measure));
    needs.ClearTrails();
}

MStretchFlags MLayoutClient::GetStretchFlags() const
{
    // Each control is asked once: asking for each direction would double the work with every level of panels.
    MStretchFlags flags;
    // A direction stretches as soon as one visible control both can stretch and has a ratio there.
    for (const MControl* control : GetVisibleControls()) {
        const MStretchFlags own = control->GetStretchFlags();
        flags |= { own.horizontal && control->layout.ratio.x > 0, own.vertical && control->layout.ratio.y > 0 };
    }
    return flags;
}
