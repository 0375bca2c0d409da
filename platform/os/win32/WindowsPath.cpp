#include "platform/os/win32/WindowsPath.h"

#include <algorithm>

namespace {

// Windows drops a dot or blank at the end of a name and takes the neighbour without it: deleting "Live." would delete
// "Live". Macs, Linux and network drives have such names. These two, which no name holds, stand for their last
// character while Windows works on the path.
constexpr wchar_t dotAtEnd = 0xFDD0, blankAtEnd = 0xFDD1;

bool HideEnds(std::wstring& path)
{
    bool found = false;
    for (std::size_t start = 0, end = 0; start < path.size(); start = end + 1) {
        end = std::min(path.find(L'\\', start), path.size());
        const std::wstring_view name = std::wstring_view(path).substr(start, end - start);
        const bool isStep = name == L"." || name == L"..";
        if (isStep || !(name.ends_with(L'.') || name.ends_with(L' ')))
            continue;
        path[end - 1] = name.ends_with(L'.') ? dotAtEnd : blankAtEnd;
        found = true;
    }
    return found;
}

} // namespace

std::wstring ToBackslashes(std::u16string_view path)
{
    std::wstring native(path.begin(), path.end());
    std::replace(native.begin(), native.end(), L'/', L'\\');
    return native;
}

std::wstring ToWindowsPath(std::u16string_view path)
{
    constexpr std::size_t safeLength = MAX_PATH - 13; // a folder's path must leave room for a short file name
    const std::wstring native = ToBackslashes(path);
    std::wstring hidden = native;
    if (native.starts_with(L"\\\\?\\") || (!HideEnds(hidden) && native.size() < safeLength))
        return native;

    // The prefix switches the limit off, and with it everything that makes a path absolute and plain.
    std::wstring full(native.size() + MAX_PATH, L'\0');
    const DWORD length = GetFullPathNameW(hidden.c_str(), static_cast<DWORD>(full.size()), full.data(), nullptr);
    if (length == 0 || length >= full.size())
        return native;
    full.resize(length);
    std::replace(full.begin(), full.end(), dotAtEnd, L'.');
    std::replace(full.begin(), full.end(), blankAtEnd, L' ');
    return full.starts_with(L"\\\\") ? L"\\\\?\\UNC" + full.substr(1) : L"\\\\?\\" + full;
}

std::wstring WithoutEnds(std::wstring path)
{
    while (HideEnds(path))
        std::erase_if(path, [](wchar_t c) { return c == dotAtEnd || c == blankAtEnd; });
    return path;
}

std::u16string FromWindowsPath(std::wstring_view path)
{
    std::u16string neutral(path.begin(), path.end());
    std::replace(neutral.begin(), neutral.end(), u'\\', u'/');
    if (neutral.ends_with(u'/'))
        neutral.pop_back();
    return neutral;
}
