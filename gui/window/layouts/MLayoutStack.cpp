#include "gui/window/layouts/MLayoutStack.h"

#include "gui/window/MControl.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/layouts/MShares.h"

void MLayoutStack::LoadControlAttributes(MControl& control, const MXMLElement& element)
{
    MDescriptionReader(element).ReadPixels("space", control.layout.space);
}

std::vector<MControl*> MLayoutStack::GetVisibleControls() const
{
    std::vector<MControl*> visible = GetControls();
    std::erase_if(visible, [](const MControl* control) { return !control->IsVisible(); });
    return visible;
}

bool MLayoutStack::IsFolded(const MControl& control) const
{
    return axis == MAxis::Vertical && control.IsCollapsed();
}

int MLayoutStack::GetShare(const MControl& control) const
{
    return IsFolded(control) ? 0 : Along(axis, control.layout.ratio);
}

int MLayoutStack::GetOwnExtent(const MControl& control) const
{
    return Along(axis, control.GetSize()) + 2 * Along(axis, control.layout.border);
}

int MLayoutStack::GetThickness(Measure measure) const
{
    int thickness = 0;
    for (const MControl* control : GetVisibleControls())
        thickness = std::max(thickness, Along(Across(axis), MeasureControl(*control, measure)));
    return thickness;
}

MLayoutStack::Sums MLayoutStack::Accumulate(int thickness, Measure measure)
{
    Sums sums;
    const int spacing = GetSpacing();
    for (MControl* control : GetVisibleControls()) {
        const int share = GetShare(*control);
        if (control->layout.plastic && !IsFolded(*control)) {
            const int room = thickness - 2 * Along(Across(axis), control->layout.border);
            MSize size = control->GetExpandedSize();
            Along(axis, size) = control->ComputePlasticExtent(Across(axis), room);
            control->Place(MRect::At(control->GetPosition(), size));
            (share != 0 ? sums.plasticWithRatio : sums.fixed) += GetOwnExtent(*control);
        } else if (share == 0) {
            sums.fixed += Along(axis, MeasureControl(*control, measure));
        }
        sums.ratio += share;
        sums.fixed += control->layout.space + spacing;
    }
    return sums;
}

int MLayoutStack::GetMinimalExtent(int fixed, int ratioSum, Measure measure) const
{
    MShares shares = { .ratioSum = ratioSum };
    for (const MControl* control : GetVisibleControls())
        if (const int share = GetShare(*control); share != 0 && !control->layout.plastic)
            shares.Require(share, Along(axis, MeasureControl(*control, measure)));
    return std::max(0, fixed + shares.room - GetSpacing()); // no gap follows the last one
}

void MLayoutStack::Stack(const MRect& strip)
{
    const Sums sums = Accumulate(Along(Across(axis), strip.Size()), Measure::Current);
    const int spacing = GetSpacing();
    MShares shares = { std::max(0, Along(axis, strip.Size()) - sums.fixed + spacing), sums.ratio };
    int start = Along(axis, strip.Position());
    for (MControl* control : GetVisibleControls()) {
        const int share = GetShare(*control);
        const int extent = share != 0 ? shares.Take(share) : GetOwnExtent(*control);
        PlaceControl(*control, SliceAlong(axis, strip, start, extent));
        start += extent + control->layout.space + spacing;
    }
}

MStretchFlags MLayoutStack::GetStretchFlagsAlong(MAxis direction) const
{
    MStretchFlags flags;
    for (const MControl* control : GetVisibleControls())
        if (Along(direction, control->layout.ratio) > 0)
            flags |= control->GetStretchFlags().Only(direction);
    return flags;
}
