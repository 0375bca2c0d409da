#include "values/descriptions/MEnumNames.h"

#include "core/MException.h"
#include "core/text/MFormat.h"

MString MEnumNames::Get(int item) const
{
    return item >= 0 && item < static_cast<int>(names.size()) ? MString(names[item]) : MString();
}

std::optional<int> MEnumNames::Find(const MString& text) const
{
    for (int item = 0; item < Count(); ++item)
        if (text.EqualsNoCase(names[item]))
            return item;
    return std::nullopt;
}

int MEnumNames::Parse(const MString& text) const
{
    if (text.IsEmpty())
        return fallback;
    if (const std::optional<int> item = Find(text))
        return *item;
    if (strictName)
        throw MException(Format("Invalid {0} identifier to parse ({1}).", strictName, text));
    return fallback;
}
