#pragma once

#include "io/xml/MXMLElement.h"

// Gives about one attribute in `rarity` a hostile value, in the whole tree. `below(n)` is a random number under n.
void SpoilDocument(MXMLElement& element, int rarity, const auto& below)
{
    constexpr const char* texts[] = { "", "-1", "0", "1", "3", "40", "2147483647", "-2147483648",
        "99999999999999999999", "1e308", "-1e99", "1e-320", "nan", "inf", "<b", "&{0}", "Drums" };
    for (const MAttribute& attribute : MList<MAttribute>(element.GetAttributes()))
        if (below(rarity) == 0)
            element.SetAttribute(attribute.name, texts[below(std::size(texts))]);
    for (MXMLElement& child : element)
        SpoilDocument(child, rarity, below);
}
