#pragma once

#include "values/descriptions/MEnumNames.h"

// The result with which a modal window was closed.
enum class MModalValue { None, OK, Cancel, Yes, No };

template <>
inline const MEnumNames& GetEnumNames<MModalValue>()
{
    static constexpr const char* items[] = { "none", "ok", "cancel", "yes", "no" };
    static constexpr MEnumNames names{ items };
    return names;
}
