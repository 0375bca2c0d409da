/*
 * Lists the standard fonts and hands out one static table of their names, which must follow the
 * order of the enumerators.
 */
#pragma once

#include "values/MEnumNames.h"

// The fonts that every style has.
enum class MStdFont { Normal, Bold, Italic, Small, Large1, Large2, Large3, Large4 };

template <>
inline const MEnumNames& GetEnumNames<MStdFont>()
{
    static constexpr const char* items[]
        = { "normal", "bold", "italic", "small", "large1", "large2", "large3", "large4" };
    static constexpr MEnumNames names(items);
    return names;
}
