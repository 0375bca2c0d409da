#pragma once

#include "values/MNameTable.h"

namespace MAudioFilters {

// The slope of the high-pass filter, in decibels per octave.
enum class HighPassType { HP6, HP12, HP24, HP36, HP48, HP60, HP72, HP84, HP96, HP108, HP120 };

} // namespace MAudioFilters

inline constexpr const char* highPassTypeNames[]
    = { "HP 6", "HP 12", "HP 24", "HP 36", "HP 48", "HP 60", "HP 72", "HP 84", "HP 96", "HP 108", "HP 120" };
template <>
inline constexpr MNameTable nameTable<MAudioFilters::HighPassType>{ .names = highPassTypeNames };
