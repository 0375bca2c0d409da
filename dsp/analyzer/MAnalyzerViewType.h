#pragma once

#include "values/descriptions/MEnumNames.h"

// A curve, or bars of that width.
enum class MAnalyzerViewType { Normal, ThirdOctaves, Octaves };

template <>
inline const MEnumNames& GetEnumNames<MAnalyzerViewType>()
{
    static constexpr const char* items[] = { "Normal", "1/3 oct", "1 oct" };
    static constexpr MEnumNames names{ .names = items };
    return names;
}
