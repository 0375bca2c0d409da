#pragma once

#include "core/text/MFormat.h"
#include "io/xml/MXMLDocument.h"
#include "values/geometry/MColor.h"

// A colour as an attribute, which is always written. Loading without the attribute leaves the colour as it is.
inline void StoreColor(const MXMLDocument& document, const MString& name, MColor& color)
{
    MString text = color.ToHexString();
    document.Store(name, text, color.ToHexString());
    color = MColor::FromHexString(text);
}

// The colours of a map, as "Color0", "Color1" and so on.
inline void StoreColorMap(const MXMLDocument& document, std::span<MColor> colors)
{
    for (std::size_t i = 0; i < colors.size(); ++i)
        StoreColor(document, Format("Color{0}", i), colors[i]);
}
