/*
 * Supplies the names of the object layouts; each list must follow the order of its enumerators.
 */
#include "gui/text/ObjectLayoutNames.h"

template <>
const MEnumNames& GetEnumNames<MHorizontalObjectLayout>()
{
    static constexpr const char* items[] = { "Left", "Center", "Right" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MVerticalObjectLayout>()
{
    static constexpr const char* items[] = { "Top", "Center", "Bottom" };
    static constexpr MEnumNames names{ items };
    return names;
}
