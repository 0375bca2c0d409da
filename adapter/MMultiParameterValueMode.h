#pragma once

#include "values/MNameTable.h"

// How the value of a multiparameter reads.
enum class MMultiParameterValueMode { Percents, ByFirstParameter };

inline constexpr const char* multiParameterValueModeNames[] = { "Percents", "By first parameter" };
template <>
inline constexpr MNameTable nameTable<MMultiParameterValueMode>{ .names = multiParameterValueModeNames };
