#pragma once

#include "platform/os/MSystemThread.h"
#include "values/descriptions/MEnumNames.h"

template <>
inline const MEnumNames& GetEnumNames<MThreadPriority>()
{
    static constexpr const char* items[] = { "Idle", "Lowest", "Low", "Normal", "High", "Highest", "Critical" };
    static constexpr MEnumNames names{ items };
    return names;
}
