#include "engine/BandRecord.h"
#include <algorithm>

bool BandRecord::Continues(const BandRecord& other) const
{
    return slot == other.slot && isLeft == other.isLeft && isRight == other.isRight && isDynamic == other.isDynamic
        && filter.Continues(other.filter) && (!isDynamic || detector.Continues(other.detector));
}

bool BandRecord::BeginsFlat() const
{
    return std::ranges::all_of(
        filter.GetSections(), ValtrixProcessorFilters::CarriesGain, &ValtrixProcessorFilters::Filter::GetType);
}
