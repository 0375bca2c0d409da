#pragma once

#include "values/descriptions/MEnumNames.h"

// What a modal window was left with.
enum class MModalValue { None, OK, Cancel, Yes, No };

template <>
inline const MEnumNames& GetEnumNames<MModalValue>()
{
    static constexpr const char* items[] = { "none", "ok", "cancel", "yes", "no" };
    static constexpr MEnumNames names{ items };
    return names;
}
