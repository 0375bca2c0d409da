/*
 * Finds attributes by a linear search that ignores case, so the first of several with the same
 * name wins.
 */
#include "gui/text/MSTMLAttributes.h"

const MString* MSTMLAttributes::Find(const MString& name) const
{
    for (const MAttribute& attribute : list)
        if (attribute.name.EqualsNoCase(name))
            return &attribute.value;
    return nullptr;
}

void MSTMLAttributes::ReadHexadecimal(const MString& name, std::uint8_t& field) const
{
    // Only the low eight bits are kept, so 1FF reads as FF.
    if (const MString* value = Find(name))
        field = static_cast<std::uint8_t>(value->ToInteger(16));
}
