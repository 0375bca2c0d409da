#pragma once

#include "values/MEnumNames.h"

// How the value of a multiparameter reads.
enum class MMultiParameterValueMode { Percents, ByFirstParameter };

template <>
inline const MEnumNames& GetEnumNames<MMultiParameterValueMode>()
{
    static constexpr const char* items[] = { "Percents", "By first parameter" };
    static constexpr MEnumNames names(items);
    return names;
}
