#pragma once

#include "values/descriptions/MEnumNames.h"

// Which channels an analyzer shows.
enum class MSpectralAnalyzerChannelMode { Left, Right, Mix, LeftAndRight };

template <>
inline const MEnumNames& GetEnumNames<MSpectralAnalyzerChannelMode>()
{
    static constexpr const char* items[] = { "Left", "Right", "Mix", "Left and right" };
    static constexpr MEnumNames names{ .names = items, .fallback = 2 };
    return names;
}
