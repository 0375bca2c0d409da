#pragma once

#include "values/descriptions/MEnumNames.h"

// Whether a signal generator is edited as a waveform or as harmonics.
enum class MSignalGeneratorMode { Normal, Harmonics };

template <>
inline const MEnumNames& GetEnumNames<MSignalGeneratorMode>()
{
    static constexpr const char* items[] = { "Normal", "Harmonics" };
    static constexpr MEnumNames names{ items };
    return names;
}
