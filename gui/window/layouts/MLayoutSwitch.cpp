#include "gui/window/layouts/MLayoutSwitch.h"

#include "gui/window/MControl.h"

MRect MLayoutSwitch::Arrange(const MRect& area)
{
    const auto found = std::ranges::find_if(GetControls(), &MControl::IsVisible);
    if (found == GetControls().end())
        return area;
    MControl& page = **found;

    MRect cell = area;
    MRect rest = area;
    for (const MAxis axis : { MAxis::Horizontal, MAxis::Vertical }) {
        if (Along(axis, page.layout.ratio) != 0)
            continue;
        const int start = Along(axis, area.Position());
        const int room = Along(axis, area.Size());
        const int extent = Along(axis, page.GetSize());
        const int taken = std::min(room, extent + GetSpacing()) - 1;
        cell = SliceAlong(axis, cell, start, std::min(room, extent));
        rest = SliceAlong(axis, rest, start + taken, room - taken);
    }
    PlaceControl(page, cell);
    return page.layout.ratio.x > 0 && page.layout.ratio.y > 0 ? MRect{} : rest;
}

void MLayoutSwitch::ComputeSize(MSizeNeeds& needs, Measure measure)
{
    int height = 0;
    for (const MControl* page : GetControls())
        height = std::max(height, MeasureControl(*page, measure).height);
    needs.Require(MAxis::Vertical, height);
    for (MControl* page : GetControls())
        needs.Require(MAxis::Horizontal,
            page->layout.plastic ? page->ComputePlasticExtent(MAxis::Vertical, height)
                                 : MeasureControl(*page, measure).width);
    needs.ClearTrails();
}

MStretchFlags MLayoutSwitch::GetStretchFlags() const
{
    MStretchFlags flags;
    for (const MControl* page : GetControls())
        flags |= page->GetStretchFlags();
    return flags;
}
