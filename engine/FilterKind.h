#pragma once

#include "core/text/MString.h"

namespace ValtrixProcessorFilters {

// The kinds of a band's filter. The resonant kinds follow the band's Q, the others its width.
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

inline constexpr int filterKindCount = 17;

// The properties of a kind that editors show.
struct FilterKindTraits {
    const char* name;
    bool isResonant;
    int slopePerOrder; // dB/oct
    bool hasGain;
    bool hasWidth;
    bool hasWidthInPercent; // instead of a Q
    bool hasOrder;
    bool startsRow; // begins a new row in the band window's list
};

const FilterKindTraits& GetTraits(FilterKind kind);
// Such as "Low-pass (resonant)" for a blank as separator.
MString GetFilterKindName(FilterKind kind, const MString& separator);
// Such as "Low-pass (72 dB/oct, resonant)" for order 6 and a blank as separator.
MString GetFilterKindDescription(FilterKind kind, int order, const MString& separator);

} // namespace ValtrixProcessorFilters
