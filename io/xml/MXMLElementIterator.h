#pragma once

#include "io/xml/MXMLElement.h"

// Visits the children of one element that bear one name:
//
//     MXMLElementIterator presets(folder, "preset");
//     while (MXMLElement* preset = presets.Next())
class MXMLElementIterator {
public:
    MXMLElementIterator(const MXMLElement& element, MString name)
        : element(element)
        , name(std::move(name))
    {
    }

    MXMLElement* Next(); // null at the end, and from then on
    MXMLElement& GetElement() const; // the one that Next returned last
    MString GetAttribute(const MString& attribute) const { return GetElement().GetAttribute(attribute); }

private:
    const MXMLElement& element;
    MString name;
    MXMLElement* current = nullptr;
    int index = -1;
};
