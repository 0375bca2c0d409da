#include "engine/FilterType.h"

namespace ValtrixProcessorFilters {

const FilterTypeTraits& GetTraits(FilterType type)
{
    static constexpr FilterTypeTraits traits[filterTypeCount] = {
        { "peak", FilterKind::Peak },
        { "peak", FilterKind::BandShelfA },
        { "peak", FilterKind::BandShelfB },
        { "lowshelf", FilterKind::LowShelf },
        { "highshelf", FilterKind::HighShelf },
        { "lowshelf", FilterKind::ResonantLowShelf },
        { "highshelf", FilterKind::ResonantHighShelf },
        { "lowslope", FilterKind::LowSlope },
        { "highslope", FilterKind::HighSlope },
        { "bandpass", FilterKind::ResonantBandPass },
        { "notch", FilterKind::ResonantNotch },
        { "lowpass", FilterKind::ResonantLowPass },
        { "highpass", FilterKind::ResonantHighPass },
        { "allpass", FilterKind::ResonantAllPass },
    };
    return traits[static_cast<int>(type)];
}

MString GetFilterTypeName(FilterType type)
{
    return GetFilterKindName(GetTraits(type).kind, " ");
}

MString GetFilterTypeDescription(FilterType type, int order, const MString& separator)
{
    return GetFilterKindDescription(GetTraits(type).kind, order, separator);
}

} // namespace ValtrixProcessorFilters

template <>
const MEnumNames& GetEnumNames<ValtrixProcessorFilters::FilterType>()
{
    static constexpr const char* items[] = { "Peak", "BandShelfHO", "BandShelfOrderHO", "LowShelfHO", "HighShelfHO",
        "LowShelf", "HighShelf", "LowSlope", "HighSlope", "BandPass", "Notch", "LowPass", "HighPass", "AllPass" };
    static constexpr MEnumNames names{ items };
    return names;
}
