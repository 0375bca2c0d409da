#include "adapter/control/MMultiParameter.h"

#include <algorithm>

namespace {

// Hosts keep positions in single precision, so a smaller movement is only rounding.
bool HasBeenMoved(const MMultiParameterLink& link)
{
    return link.recorded && link.recorded->maximum - link.recorded->minimum > 1e-7;
}

} // namespace

void MMultiParameter::StartRecording(OldLinks oldLinks)
{
    if (oldLinks == OldLinks::Clear)
        links = MMultiParameter().links;
    for (MMultiParameterLink& link : links) {
        link.recorded.reset();
        link.isPlaceholder = false;
    }
    isLearning = true;
}

void MMultiParameter::RecordParameterChange(const MParameterTarget& target, double position)
{
    if (!isLearning)
        return;
    auto link = std::ranges::find_if(links, [&](const auto& known) { return known.target.index == target.index; });
    if (link == links.end()) {
        if (links.size() >= maximalLinks)
            return;
        const int added = InsertItem(static_cast<int>(links.size()), target, position);
        link = links.begin() + added;
        link->isPlaceholder = true;
    }

    position = MRange::ClampPosition(position);
    const MRange before = link->recorded.value_or(MRange{ position, position });
    const MRange covered{ std::min(before.minimum, position), std::max(before.maximum, position) };
    link->recorded = covered;
    if (link->isPlaceholder)
        link->banks.fill(static_cast<float>(position));
    if (!HasBeenMoved(*link))
        return;
    link->mapping.value = covered.minimum;
    link->mapping.maxValue = covered.maximum;
    link->mapping.range = covered.maximum - covered.minimum;
    link->mapping.mode = MRangeMode::Interval;
}

void MMultiParameter::CleanUpItems()
{
    if (!std::exchange(isLearning, false))
        return;
    for (int index = static_cast<int>(links.size()); index-- > 0;) {
        MMultiParameterLink& link = links[index];
        if (link.isPlaceholder && !HasBeenMoved(link))
            RemoveLink(index);
        else if (!link.target.IsNone())
            link.isEnabled = true;
    }
}
