#pragma once

#include "values/MNameTable.h"

// How high an object stands in a line of styled text.
enum class MVerticalObjectLayout { Top, Center, Bottom };

inline constexpr const char* verticalObjectLayoutNames[] = { "Top", "Center", "Bottom" };
template <>
inline constexpr MNameTable nameTable<MVerticalObjectLayout>{ .names = verticalObjectLayoutNames };
