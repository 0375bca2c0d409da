#pragma once

#include "values/MNameTable.h"

// The size of a control's caption.
enum class MCaptionType { None, Small, Normal, Large };

inline constexpr const char* captionTypeNames[] = { "none", "small", "normal", "large" };
template <>
inline constexpr MNameTable nameTable<MCaptionType>{ .names = captionTypeNames };
