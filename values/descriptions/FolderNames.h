#pragma once

#include "core/files/MFile.h"
#include "values/descriptions/MEnumNames.h"

template <>
inline const MEnumNames& GetEnumNames<MFile::Folder>()
{
    static constexpr const char* items[] = { "data", "userdata", "user", "documents", "userdocuments", "programfiles",
        "components", "startmenu", "userstartmenu", "startmenuprograms", "userstartmenuprograms", "desktop",
        "userdesktop", "system", "fonts", "temp" };
    static_assert(std::size(items) == MFile::Temp + 1);
    static constexpr MEnumNames names{ items };
    return names;
}
