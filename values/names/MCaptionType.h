/*
 * Names the caption sizes through one static table, whose items must stay in the order of the
 * enumerators.
 */
#pragma once

#include "values/MEnumNames.h"

// The size of a control's caption.
enum class MCaptionType { None, Small, Normal, Large };

template <>
inline const MEnumNames& GetEnumNames<MCaptionType>()
{
    static constexpr const char* items[] = { "none", "small", "normal", "large" };
    static constexpr MEnumNames names(items);
    return names;
}
