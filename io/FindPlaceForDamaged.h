#pragma once

#include "core/files/MFile.h"

// The path under which a damaged file is kept before it is replaced: its own with ".damaged" appended, and a number if
// that is taken.
inline MString FindPlaceForDamaged(const MString& path)
{
    MString place = path + ".damaged";
    for (int number = 2; MFile::Exists(place); ++number)
        place = path + ".damaged" + MString::FromInt64(number);
    return place;
}
