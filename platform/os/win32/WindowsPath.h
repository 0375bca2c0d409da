#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <string>
#include <string_view>
#include <system_error>

// The text with '\' between the names, as the shell wants it.
std::wstring ToBackslashes(std::u16string_view path);
// The form that file functions take, also for paths beyond the classic limit of 260 characters.
std::wstring ToWindowsPath(std::u16string_view path);
// With '/' between the names and none at the end.
std::u16string FromWindowsPath(std::wstring_view path);

inline std::error_code WindowsError(DWORD code)
{
    return { static_cast<int>(code), std::system_category() };
}

// The error of the last call when it failed, none otherwise.
inline std::error_code WindowsResult(bool succeeded)
{
    return succeeded ? std::error_code() : WindowsError(GetLastError());
}
