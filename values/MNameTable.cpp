#include "values/MNameTable.h"

#include "core/MException.h"
#include "core/MFormat.h"

MString MNameTable::GetName(int item) const
{
    return item >= 0 && item < static_cast<int>(names.size()) ? MString(names[item]) : MString();
}

int MNameTable::Parse(const MString& name) const
{
    if (name.IsEmpty())
        return fallback;
    for (int item = 0; item < GetCount(); ++item)
        if (name.EqualsNoCase(names[item]))
            return item;
    if (strictName)
        throw MException(
            MFormat("Invalid {0} identifier to parse ({1}).").AddString(strictName).AddString(name).GetText());
    return fallback;
}
