#pragma once

#include "io/xml/MXMLElement.h"
#include "values/geometry/MColor.h"

// The attribute in which a colour control keeps its colour, in a window's state and in its XML description.

inline void WriteColorState(MXMLElement& element, MColor color)
{
    element.SetAttribute("color", color.ToHexString());
}

inline MColor ReadColorState(const MXMLElement& element, MColor absent)
{
    const MString* text = element.FindAttribute("color");
    return text ? MColor::FromHexString(*text) : absent;
}
