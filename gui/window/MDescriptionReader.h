#pragma once

#include "io/xml/MXMLElement.h"
#include "values/descriptions/MEnumNames.h"

#include <algorithm>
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

    // Descriptions are foreign data, so these clamp numbers that could overflow a layout's sums or claim much memory.
    // ReadPixels is for distances and offsets, ReadSize for sizes and ratios, ReadCount for numbers of rows or columns.
    bool ReadPixels(const char* name, int& value) const
    {
        return ReadWithin(name, value, -maximalPixels, maximalPixels);
    }
    bool ReadSize(const char* name, int& value) const { return ReadWithin(name, value, 0, maximalPixels); }
    bool ReadCount(const char* name, int& value) const { return ReadWithin(name, value, 0, maximalLines); }
    bool ReadWithin(const char* name, int& value, int minimum, int maximum) const
    {
        std::int64_t number = 0;
        if (!Read(name, number))
            return false;
        value = static_cast<int>(std::clamp<std::int64_t>(number, minimum, maximum));
        return true;
    }

    template <typename Value>
    Value Get(const char* name, Value otherwise) const
    {
        Read(name, otherwise);
        return otherwise;
    }

private:
    static constexpr int maximalPixels = 4096;
    static constexpr int maximalLines = 64;

    const MXMLElement& element;
};
