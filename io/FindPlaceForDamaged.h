#pragma once

#include "core/files/MFile.h"

// Where a damaged file is kept before a new one takes its place: beside it, with ".damaged" behind its name, and with a
// number where that name is taken.
inline MString FindPlaceForDamaged(const MString& path)
{
    MString place = path + ".damaged";
    for (int number = 2; MFile::Exists(place); ++number)
        place = path + ".damaged" + MString::FromInt64(number);
    return place;
}
