#pragma once

#include "values/MNameTable.h"

// How the automatic equalizer places its bands.
enum class MFAAlgorithm { Default, Optimized };

inline constexpr const char* fAAlgorithmNames[] = { "Default", "Optimized" };
template <>
inline constexpr MNameTable nameTable<MFAAlgorithm>{ .names = fAAlgorithmNames };
