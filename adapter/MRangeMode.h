#pragma once

#include "values/MNameTable.h"

// How far a controller moves a parameter around the value that it is set to.
enum class MRangeMode { UpAndDown, FullRange, UpOnly, DownOnly, Interval };

inline constexpr const char* rangeModeNames[] = { "Up and down", "Full range", "Up only", "Down only", "Interval" };
template <>
inline constexpr MNameTable nameTable<MRangeMode>{ .names = rangeModeNames };
