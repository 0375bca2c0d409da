#include "engine/FilterType.h"

namespace ValtrixProcessorFilters {

const FilterTypeTraits& GetTraits(FilterType type)
{
    static constexpr FilterTypeTraits traits[FilterTypeCount] = {
        { "Peak", "peak", FilterKind::Peak },
        { "BandShelfHO", "peak", FilterKind::BandShelfA },
        { "BandShelfOrderHO", "peak", FilterKind::BandShelfB },
        { "LowShelfHO", "lowshelf", FilterKind::LowShelf },
        { "HighShelfHO", "highshelf", FilterKind::HighShelf },
        { "LowShelf", "lowshelf", FilterKind::ResonantLowShelf },
        { "HighShelf", "highshelf", FilterKind::ResonantHighShelf },
        { "LowSlope", "lowslope", FilterKind::LowSlope },
        { "HighSlope", "highslope", FilterKind::HighSlope },
        { "BandPass", "bandpass", FilterKind::ResonantBandPass },
        { "Notch", "notch", FilterKind::ResonantNotch },
        { "LowPass", "lowpass", FilterKind::ResonantLowPass },
        { "HighPass", "highpass", FilterKind::ResonantHighPass },
        { "AllPass", "allpass", FilterKind::ResonantAllPass },
    };
    return traits[static_cast<int>(type)];
}

} // namespace ValtrixProcessorFilters
