#pragma once

#include "values/MEnumNames.h"

// How far a controller moves a parameter around the value that it is set to.
enum class MRangeMode { UpAndDown, FullRange, UpOnly, DownOnly, Interval };

template <>
inline const MEnumNames& GetEnumNames<MRangeMode>()
{
    static constexpr const char* items[] = { "Up and down", "Full range", "Up only", "Down only", "Interval" };
    static constexpr MEnumNames names(items);
    return names;
}
