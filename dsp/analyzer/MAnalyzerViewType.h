#pragma once

#include "values/descriptions/MEnumNames.h"

// Whether spectra are drawn as a curve, or as bars a third of an octave or an octave wide.
enum class MAnalyzerViewType { Normal, ThirdOctaves, Octaves };

template <>
inline const MEnumNames& GetEnumNames<MAnalyzerViewType>()
{
    static constexpr const char* items[] = { "Normal", "1/3 oct", "1 oct" };
    static constexpr MEnumNames names{ .names = items };
    return names;
}
