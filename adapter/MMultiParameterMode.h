#pragma once

#include "values/MNameTable.h"

// What a multiparameter does with the parameters that are linked to it.
enum class MMultiParameterMode { Normal, Switch, Trigger, Banks };

inline constexpr const char* multiParameterModeNames[] = { "Normal", "Switch", "Trigger", "Banks" };
template <>
inline constexpr MNameTable nameTable<MMultiParameterMode>{ .names = multiParameterModeNames };
