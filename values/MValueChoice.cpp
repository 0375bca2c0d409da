#include "values/MValueChoice.h"

#include "io/xml/MXMLElement.h"

#include <algorithm>

int MValueChoice::ItemAt(double position) const
{
    return static_cast<int>((GetItemCount() - 1) * position + 0.5);
}

bool MValueChoice::SetItemIndex(int item)
{
    item = std::max(0, std::min(item, GetItemCount() - 1));
    if (item == GetIndex())
        return false;
    StoreIndex(item);
    return true;
}

void MValueChoice::Save(MXMLElement& element) const
{
    element.SetAttribute(id, GetText());
}

void MValueChoice::Load(const MXMLElement& element)
{
    if (const MString* found = element.FindAttribute(id))
        SetText(*found);
    else
        ResetToDefault();
}
