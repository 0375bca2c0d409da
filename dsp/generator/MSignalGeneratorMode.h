#pragma once

#include "values/descriptions/MEnumNames.h"

// What a signal generator shapes.
enum class MSignalGeneratorMode { Normal, Harmonics };

template <>
inline const MEnumNames& GetEnumNames<MSignalGeneratorMode>()
{
    static constexpr const char* items[] = { "Normal", "Harmonics" };
    static constexpr MEnumNames names{ items };
    return names;
}
