#include "values/MValueList.h"

MValueList::MValueList(MValueStorage<int> storage, std::span<const char* const> names)
    : storage(storage)
    , names(names)
{
    Validate();
    defaultItem = GetIndex();
}

MValueList::MValueList(MValueStorage<int> storage, const MStringList& texts)
    : storage(storage)
    , texts(&texts)
{
    Validate();
    defaultItem = GetIndex();
}

int MValueList::GetItemCount() const
{
    return texts ? texts->Count() : static_cast<int>(names.size());
}

MString MValueList::GetItemText(int item) const
{
    if (item < 0 || item >= GetItemCount())
        return {};
    return texts ? (*texts)[item] : MString(names[item]);
}

bool MValueList::SetText(const MString& text)
{
    for (int item = 0; item < GetItemCount(); ++item)
        if (GetItemText(item).EqualsNoCase(text))
            return SetItemIndex(item);
    return false;
}
