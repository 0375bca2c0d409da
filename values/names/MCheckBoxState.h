/*
 * Names the check box states through one static table that follows the order of the enumerators.
 */
#pragma once

#include "values/MEnumNames.h"

// What a check box shows.
enum class MCheckBoxState { Off, On, Grayed };

template <>
inline const MEnumNames& GetEnumNames<MCheckBoxState>()
{
    static constexpr const char* items[] = { "off", "on", "grayed" };
    static constexpr MEnumNames names(items);
    return names;
}
