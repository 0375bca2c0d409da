#pragma once

#include "values/MNameTable.h"

// How a band's gain follows the level above its threshold.
enum class MDynamicBandEqShape { Linear, Squared, Logarithmic };

inline constexpr const char* dynamicBandEqShapeNames[] = { "Linear", "Squared", "Logarithmic" };
template <>
inline constexpr MNameTable nameTable<MDynamicBandEqShape>{ .names = dynamicBandEqShapeNames, .fallback = 1 };
