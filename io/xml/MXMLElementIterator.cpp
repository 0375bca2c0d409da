/*
 * Walks the direct children of an element by index and stops at those whose name matches
 * regardless of case; GetElement raises unless the last Next found one.
 */
#include "io/xml/MXMLElementIterator.h"

MXMLElement* MXMLElementIterator::Next()
{
    current = nullptr;
    while (!current && index + 1 < element.GetSubItemCount()) {
        MXMLElement& child = element.GetSubItem(++index);
        if (child.GetName().EqualsNoCase(name))
            current = &child;
    }
    return current;
}

MXMLElement& MXMLElementIterator::GetElement() const
{
    if (!current)
        throw MException("XML item iterator has not been initialized.");
    return *current;
}
