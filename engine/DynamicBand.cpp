#include "engine/DynamicBand.h"

template <>
const MEnumNames& GetEnumNames<MDynamicBandEqMode>()
{
    static constexpr const char* items[] = { "Filtered compensated", "Filtered", "Entire spectrum" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MDynamicBandEqShape>()
{
    static constexpr const char* items[] = { "Linear", "Squared", "Logarithmic" };
    static constexpr MEnumNames names{ items, static_cast<int>(MDynamicBandEqShape::Squared) };
    return names;
}
