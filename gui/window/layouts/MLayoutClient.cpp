#include "gui/window/layouts/MLayoutClient.h"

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
    return GetStretchFlagsAlong(MAxis::Horizontal) |= GetStretchFlagsAlong(MAxis::Vertical);
}
