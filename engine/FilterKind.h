#pragma once

namespace ValtrixProcessorFilters {

// What a band's filter can be. The resonant kinds follow the band's Q, the others its width.
enum class FilterKind {
    Peak,
    BandShelfA,
    BandShelfB,
    LowShelf,
    HighShelf,
    LowSlope,
    HighSlope,
    LowPass,
    HighPass,
    BandPass,
    ResonantLowShelf,
    ResonantHighShelf,
    ResonantLowPass,
    ResonantHighPass,
    ResonantBandPass,
    ResonantNotch,
    ResonantAllPass,
};

inline constexpr int FilterKindCount = 17;

} // namespace ValtrixProcessorFilters
