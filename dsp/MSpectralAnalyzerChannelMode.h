#pragma once

#include "values/MNameTable.h"

// Which channels an analyzer shows.
enum class MSpectralAnalyzerChannelMode { Left, Right, Mix, LeftAndRight };

inline constexpr const char* spectralAnalyzerChannelModeNames[] = { "Left", "Right", "Mix", "Left and right" };
template <>
inline constexpr MNameTable nameTable<MSpectralAnalyzerChannelMode>{ .names = spectralAnalyzerChannelModeNames,
    .fallback = 2 };
