#pragma once

#include "engine/FilterKind.h"
#include "values/descriptions/MEnumNames.h"

namespace ValtrixProcessorFilters {

// The filter type of a band, in the order that stored documents and hosts rely on.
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

inline constexpr int filterTypeCount = 14;

struct FilterTypeTraits {
    const char* imageName; // the resource "eq" + this name
    FilterKind kind;
};

const FilterTypeTraits& GetTraits(FilterType type);
// Such as "Low-pass (resonant)"; no two are the same.
MString GetFilterTypeName(FilterType type);
// Like GetFilterKindDescription, for a type.
MString GetFilterTypeDescription(FilterType type, int order, const MString& separator);

} // namespace ValtrixProcessorFilters

// The names that documents store.
template <>
const MEnumNames& GetEnumNames<ValtrixProcessorFilters::FilterType>();
