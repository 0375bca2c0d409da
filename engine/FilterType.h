#pragma once
#include "engine/FilterKind.h"

namespace ValtrixProcessorFilters {

// The choice of a band, in the order that stored documents and hosts know.
enum class FilterType {
    Peak,
    BandShelfHO,
    BandShelfOrderHO,
    LowShelfHO,
    HighShelfHO,
    LowShelf,
    HighShelf,
    LowSlope,
    HighSlope,
    BandPass,
    Notch,
    LowPass,
    HighPass,
    AllPass,
};

inline constexpr int FilterTypeCount = 14;

struct FilterTypeTraits {
    const char* storedName;
    const char* imageName; // the resource "eq" + this name
    FilterKind kind;
};

const FilterTypeTraits& GetTraits(FilterType type);

} // namespace ValtrixProcessorFilters
