#pragma once

#include "values/MEnumNames.h"

// What a multiparameter does with the parameters that are linked to it.
enum class MMultiParameterMode { Normal, Switch, Trigger, Banks };

template <>
inline const MEnumNames& GetEnumNames<MMultiParameterMode>()
{
    static constexpr const char* items[] = { "Normal", "Switch", "Trigger", "Banks" };
    static constexpr MEnumNames names(items);
    return names;
}
