#pragma once

#include "values/MNameTable.h"

// What a check box shows.
enum class MCheckBoxState { Off, On, Grayed };

inline constexpr const char* checkBoxStateNames[] = { "off", "on", "grayed" };
template <>
inline constexpr MNameTable nameTable<MCheckBoxState>{ .names = checkBoxStateNames };
