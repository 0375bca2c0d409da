#include "gui/window/layouts/MLayoutSide.h"

#include "gui/style/MStyle.h"
#include "gui/window/MControl.h"

MLayoutSide::MLayoutSide(MControl& owner, MSide side)
    : MLayoutStack(owner, side == MSide::Left || side == MSide::Right ? MAxis::Vertical : MAxis::Horizontal)
    , side(side)
{
}

// A plastic control that has the strip to itself makes it as thick as the strip's length requires.
void MLayoutSide::FitLonePlasticControl(MSize room)
{
    if (GetControls().size() != 1)
        return;
    MControl& control = *GetControls().front();
    if (!control.layout.plastic || !control.IsVisible())
        return;
    MSize minimum = control.GetMinimalSize();
    Along(Across(axis), minimum) = control.ComputePlasticExtent(axis, Along(axis, room));
    control.SetMinimalSize(minimum);
}

MRect MLayoutSide::Arrange(const MRect& area)
{
    FitLonePlasticControl(area.Size());
    const int thickness = GetThickness(Measure::Current);
    if (thickness <= 0)
        return area;

    const MAxis across = Across(axis);
    const int start = Along(across, area.Position());
    const int room = Along(across, area.Size());
    const int taken = thickness + GetSpacing();
    Stack(SliceAlong(across, area, IsAtStart() ? start : start + room - thickness, thickness));
    return SliceAlong(across, area, IsAtStart() ? start + taken : start, room - taken);
}

void MLayoutSide::ComputeSize(MSizeNeeds& needs, Measure measure)
{
    if (measure == Measure::Minimal)
        FitLonePlasticControl(GetOwner().GetStyle().Resize(GetOwner().layout.minimalClientSize));
    const int thickness = GetThickness(Measure::Current); // arranging never makes the strip any thinner
    if (thickness <= 0)
        return;

    const Sums sums = Accumulate(thickness, measure);
    const MAxis across = Across(axis);
    const int beyond = needs.Consume(across, thickness + GetSpacing());
    Along(across, IsAtStart() ? needs.trailStart : needs.trailEnd) = std::max(0, std::min(beyond, GetSpacing()));
    Along(axis, needs.trailStart) = Along(axis, needs.trailEnd) = 0;
    needs.Require(axis, GetMinimalExtent(sums.fixed, sums.ratio, measure));
}
