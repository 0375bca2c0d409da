/*
 * Looks names up in order, so the first match wins.
 */
#include "values/MEnumNames.h"

int MEnumNames::Parse(const MString& text) const
{
    for (int item = 0; item < Count(); ++item)
        if (text.EqualsNoCase(names[item]))
            return item;
    return fallback;
}
