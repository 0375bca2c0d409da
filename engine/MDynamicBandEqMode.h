#pragma once

#include "values/MNameTable.h"

// What a band's dynamics listen to, and whether the band's own gain is taken into account.
enum class MDynamicBandEqMode { FilteredCompensated, Filtered, EntireSpectrum };

inline constexpr const char* dynamicBandEqModeNames[] = { "Filtered compensated", "Filtered", "Entire spectrum" };
template <>
inline constexpr MNameTable nameTable<MDynamicBandEqMode>{ .names = dynamicBandEqModeNames };
