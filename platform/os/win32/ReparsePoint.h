#pragma once

#include "platform/os/win32/WindowsHeader.h"

// Whether a found entry is a symbolic link or junction. Other reparse points, such as cloud files, are not links.
// Wine reports a link of the system around it as a reparse point without a tag.
inline bool IsLink(const WIN32_FIND_DATAW& found)
{
    return (found.dwFileAttributes & FILE_ATTRIBUTE_REPARSE_POINT)
        && (found.dwReserved0 == 0 || IsReparseTagNameSurrogate(found.dwReserved0));
}
