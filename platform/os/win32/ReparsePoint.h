#pragma once

#include "platform/os/win32/WindowsHeader.h"

// Whether a found entry stands for another one. Not every reparse point does: files kept in a cloud are themselves.
inline bool IsLink(const WIN32_FIND_DATAW& found)
{
    return (found.dwFileAttributes & FILE_ATTRIBUTE_REPARSE_POINT) && IsReparseTagNameSurrogate(found.dwReserved0);
}
