#pragma once

#include "values/MNameTable.h"

// What a modal window was left with.
enum class MModalValue { None, OK, Cancel, Yes, No };

inline constexpr const char* modalValueNames[] = { "none", "ok", "cancel", "yes", "no" };
template <>
inline constexpr MNameTable nameTable<MModalValue>{ .names = modalValueNames };
