/*
 * Moves lists, texts and numbered values between variables and an element, in the direction that
 * `saving` tells. Numbered values are loaded through LoadEntry, which accepts both notations, and
 * saved as attributes.
 */
#include "io/xml/MXMLDocument.h"

#include "core/text/MFormat.h"

void MXMLDocument::CheckListLength(const MString& name) const
{
    std::size_t count = 0;
    // Exactly 4096 items pass, and the next one raises. StoreList calls this before it clears its
    // list, so a refused document leaves the old items.
    for (const MXMLElement& child : element)
        if (child.GetName().EqualsNoCase(name) && ++count > maximalListItems)
            throw MException(Format("There are too many elements \"{0}\".", name), MException::InvalidData);
}

void MXMLDocument::Store(const MString& name, MString& value, const MString& defaultValue) const
{
    if (saving)
        element.SetAttribute(name, value);
    else
        value = element.GetAttribute(name, defaultValue);
}

// A child without the attribute "value" falls back to the element's own attribute, and then to the
// default.
MString MXMLDocument::LoadEntry(const MString& name, const MString& defaultValue) const
{
    const MString value = element.GetAttribute(name, defaultValue);
    const MXMLElement* child = element.FindSubItem(name);
    return child ? child->GetAttribute("value", value) : value;
}

void MXMLDocument::StoreByteValueArray(
    const MString& prefix, int firstNumber, std::span<std::int8_t> values, std::int8_t defaultValue) const
{
    for (std::int8_t& value : values) {
        const MString name = prefix + MString::FromInt64(firstNumber++);
        if (!saving)
            value = static_cast<std::int8_t>(LoadEntry(name, MString::FromInt64(defaultValue)).ToInteger());
        else if (value != defaultValue)
            element.SetInt64Attribute(name, value);
        else
            element.RemoveAttribute(name);
    }
}

void MXMLDocument::StoreFloatValueArray(const MString& prefix, int firstNumber, std::span<float> values) const
{
    for (float& value : values) {
        const MString name = prefix + MString::FromInt64(firstNumber++);
        if (saving)
            element.SetAttribute(name, MString::FromFloat64(value, 6));
        else
            value = static_cast<float>(LoadEntry(name, "0").ToDouble());
    }
}
