#pragma once

#include "values/MNameTable.h"

// Where an object stands in a line of styled text.
enum class MHorizontalObjectLayout { Left, Center, Right };

inline constexpr const char* horizontalObjectLayoutNames[] = { "Left", "Center", "Right" };
template <>
inline constexpr MNameTable nameTable<MHorizontalObjectLayout>{ .names = horizontalObjectLayoutNames };
