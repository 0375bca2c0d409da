#include "gui/text/MSTMLAttributes.h"

#include <bit>

const MString* MSTMLAttributes::Find(const MString& name) const
{
    for (const MAttribute& attribute : list)
        if (attribute.name.EqualsNoCase(name))
            return &attribute.value;
    return nullptr;
}

void MSTMLAttributes::ReadHexadecimal(const MString& name, std::uint8_t& field) const
{
    if (const MString* value = Find(name))
        field = static_cast<std::uint8_t>(value->ToInteger(16));
}

// One number, RRGGBBAA or RRGGBB: unlike in stored colours, zeros at the start may be left out.
MColor MSTMLAttributes::ParseColor(const MString& value)
{
    const auto number = static_cast<std::uint32_t>(value.ToInteger(16));
    return value.Length() == 8 ? MColor::FromARGB(std::rotr(number, 8)) : MColor::FromRGB(number);
}
