#include "dsp/FilterSlope.h"

template <>
const MEnumNames& GetEnumNames<MAudioFilters::LowPassType>()
{
    static constexpr const char* items[]
        = { "LP 6", "LP 12", "LP 24", "LP 36", "LP 48", "LP 60", "LP 72", "LP 84", "LP 96", "LP 108", "LP 120" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MAudioFilters::HighPassType>()
{
    static constexpr const char* items[]
        = { "HP 6", "HP 12", "HP 24", "HP 36", "HP 48", "HP 60", "HP 72", "HP 84", "HP 96", "HP 108", "HP 120" };
    static constexpr MEnumNames names{ items };
    return names;
}
