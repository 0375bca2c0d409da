#include "io/xml/MXMLTreeIterator.h"

MXMLElement* MXMLTreeIterator::Next()
{
    // The last element's children come first. They are counted only now, as the caller may have changed them.
    if (current)
        path.Add({ current, -1 });
    current = nullptr;
    while (!path.IsEmpty() && !current) {
        Place& place = path.Last();
        if (++place.index < place.element->GetSubItemCount())
            current = &place.element->GetSubItem(place.index);
        else
            path.Delete(path.Count() - 1);
    }
    return current;
}

MXMLElement& MXMLTreeIterator::GetElement() const
{
    if (!current)
        throw MException("XML item iterator has not been initialized.");
    return *current;
}

void MXMLTreeIterator::RemoveCurrent()
{
    GetElement().Remove();
    current = nullptr;
    --path.Last().index;
}
