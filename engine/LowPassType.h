#pragma once

#include "values/MNameTable.h"

namespace MAudioFilters {

// The slope of the low-pass filter, in decibels per octave.
enum class LowPassType { LP6, LP12, LP24, LP36, LP48, LP60, LP72, LP84, LP96, LP108, LP120 };

} // namespace MAudioFilters

inline constexpr const char* lowPassTypeNames[]
    = { "LP 6", "LP 12", "LP 24", "LP 36", "LP 48", "LP 60", "LP 72", "LP 84", "LP 96", "LP 108", "LP 120" };
template <>
inline constexpr MNameTable nameTable<MAudioFilters::LowPassType>{ .names = lowPassTypeNames };
