#pragma once

#include "io/xml/MXMLElement.h"

// Visits every element below a root in document order, each one before its children. The caller may empty, refill or
// remove the element that Next returned before asking for the next one.
class MXMLTreeIterator {
public:
    explicit MXMLTreeIterator(const MXMLElement& root)
        : path{ { &root, -1 } }
    {
    }

    MXMLElement* Next(); // null at the end, and from then on
    MXMLElement& GetElement() const; // the one that Next returned last
    void RemoveCurrent(); // destroys the current element and its subtree; Next continues after it

private:
    // An element whose children are being visited, and which child is the present one.
    struct Place {
        const MXMLElement* element;
        int index;
    };

    MList<Place> path;
    MXMLElement* current = nullptr;
};
