#pragma once

#include "io/xml/MXMLDocument.h"
#include "values/MColor.h"

// A colour as an attribute, which is always written. Loading without the attribute leaves the colour as it is.
inline void StoreColor(const MXMLDocument& document, const MString& name, MColor& color)
{
    MString text = color.ToHexString();
    document.Store(name, text, color.ToHexString());
    color = MColor::FromHexString(text);
}
