#pragma once

#include "values/MNameTable.h"

// What a signal generator shapes.
enum class MSignalGeneratorMode { Normal, Harmonics };

inline constexpr const char* signalGeneratorModeNames[] = { "Normal", "Harmonics" };
template <>
inline constexpr MNameTable nameTable<MSignalGeneratorMode>{ .names = signalGeneratorModeNames };
