#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <string>
#include <string_view>

// Converts a path to backslashes, as the shell wants it.
std::wstring ToBackslashes(std::u16string_view path);
// The form that file functions take, also for paths beyond the classic limit of 260 characters.
std::wstring ToWindowsPath(std::u16string_view path);
// A path with backslashes as Windows reads it by itself: without dots and blanks at the ends of its names.
std::wstring WithoutEnds(std::wstring path);
// Converts a Windows path to our form: '/' between the names and none at the end.
std::u16string FromWindowsPath(std::wstring_view path);
