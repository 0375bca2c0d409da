#pragma once

#include "core/MList.h"
#include "gui/text/MSTMLSize.h"
#include "io/xml/MAttribute.h"
#include "values/geometry/MColor.h"

#include <type_traits>

// The attributes of a tag. Each Read takes the syntax from the field's type, and leaves the field as it is when the
// attribute is absent.
class MSTMLAttributes {
public:
    explicit MSTMLAttributes(const MList<MAttribute>& list)
        : list(list)
    {
    }

    const MString* Find(const MString& name) const;

    template <typename Field>
    void Read(const MString& name, Field& field) const
    {
        if (const MString* value = Find(name))
            field = Parse<Field>(*value);
    }
    void ReadHexadecimal(const MString& name, std::uint8_t& field) const;

private:
    template <typename Field>
    static Field Parse(const MString& value)
    {
        if constexpr (std::is_enum_v<Field>)
            return ParseEnumName<Field>(value);
        else if constexpr (std::is_integral_v<Field>)
            return static_cast<Field>(value.ToInteger()); // keeps the low bits
        else if constexpr (std::is_same_v<Field, double>)
            return value.ToDouble();
        else if constexpr (std::is_same_v<Field, MSTMLSize>)
            return ParseMSTMLSize(value);
        else
            return MColor::FromHexString(value);
    }

    const MList<MAttribute>& list;
};
