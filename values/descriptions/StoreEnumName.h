#pragma once

#include "io/xml/MXMLDocument.h"
#include "values/descriptions/MEnumNames.h"

#include <type_traits>

// An enumeration's item as an attribute with its name, which is always written. Loading without the attribute gives
// `missing`.
template <typename Enum>
void StoreEnumName(const MXMLDocument& document, const MString& name, Enum& item, std::type_identity_t<Enum> missing)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving())
        element.SetAttribute(name, GetEnumName(item));
    else if (const MString* stored = element.FindAttribute(name))
        item = ParseEnumName<Enum>(*stored);
    else
        item = missing;
}
