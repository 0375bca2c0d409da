#pragma once

#include "values/descriptions/MEnumNames.h"

// How the automatic equalizer places its bands.
enum class MFAAlgorithm { Default, Optimized };

template <>
inline const MEnumNames& GetEnumNames<MFAAlgorithm>()
{
    static constexpr const char* items[] = { "Default", "Optimized" };
    static constexpr MEnumNames names{ items };
    return names;
}
