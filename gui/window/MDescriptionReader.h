#pragma once

#include "io/xml/MXMLElement.h"
#include "values/descriptions/MEnumNames.h"

#include <type_traits>

// Reads the attributes of a control's or a layout's description. A missing attribute leaves its variable unchanged.
class MDescriptionReader {
public:
    explicit MDescriptionReader(const MXMLElement& element)
        : element(element)
    {
    }

    // Reads a text, whole number, flag or enumeration. False when the attribute is missing.
    template <typename Value>
    bool Read(const char* name, Value& value) const
    {
        const MString* text = element.FindAttribute(name);
        if (text == nullptr)
            return false;
        if constexpr (std::is_enum_v<Value>)
            value = ParseEnumName<Value>(*text);
        else if constexpr (std::is_integral_v<Value>)
            value = static_cast<Value>(text->ToInteger());
        else
            value = *text;
        return true;
    }

    template <typename Value>
    Value Get(const char* name, Value otherwise) const
    {
        Read(name, otherwise);
        return otherwise;
    }

private:
    const MXMLElement& element;
};
