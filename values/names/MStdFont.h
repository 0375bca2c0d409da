#pragma once

#include "values/MNameTable.h"

// The fonts that every style has.
enum class MStdFont { Normal, Bold, Italic, Small, Large1, Large2, Large3, Large4 };

inline constexpr const char* stdFontNames[]
    = { "normal", "bold", "italic", "small", "large1", "large2", "large3", "large4" };
template <>
inline constexpr MNameTable nameTable<MStdFont>{ .names = stdFontNames };
