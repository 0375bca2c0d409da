#pragma once

#include "values/descriptions/MEnumNames.h"

// The signal that a dynamic band listens to.
enum class MDynamicBandEqMode {
    FilteredCompensated, // its own part of the spectrum, and narrow bands react as strongly as wide ones
    Filtered,
    EntireSpectrum,
};

// How a dynamic band turns the detected level into a gain.
enum class MDynamicBandEqShape { Linear, Squared, Logarithmic };

template <>
const MEnumNames& GetEnumNames<MDynamicBandEqMode>();
template <>
const MEnumNames& GetEnumNames<MDynamicBandEqShape>();
