#include "platform/os/win32/WindowsPath.h"

#include <algorithm>

std::wstring ToBackslashes(std::u16string_view path)
{
    std::wstring native(path.begin(), path.end());
    std::replace(native.begin(), native.end(), L'/', L'\\');
    return native;
}

std::wstring ToWindowsPath(std::u16string_view path)
{
    constexpr std::size_t safeLength = MAX_PATH - 13; // a folder's path must leave room for a short file name
    std::wstring native = ToBackslashes(path);
    if (native.size() < safeLength || native.starts_with(L"\\\\?\\"))
        return native;

    // The prefix switches the limit off, and with it everything that makes a path absolute and plain.
    std::wstring full(native.size() + MAX_PATH, L'\0');
    const DWORD length = GetFullPathNameW(native.c_str(), static_cast<DWORD>(full.size()), full.data(), nullptr);
    if (length == 0 || length >= full.size())
        return native;
    full.resize(length);
    return full.starts_with(L"\\\\") ? L"\\\\?\\UNC" + full.substr(1) : L"\\\\?\\" + full;
}

std::u16string FromWindowsPath(std::wstring_view path)
{
    std::u16string neutral(path.begin(), path.end());
    std::replace(neutral.begin(), neutral.end(), u'\\', u'/');
    if (neutral.ends_with(u'/'))
        neutral.pop_back();
    return neutral;
}
