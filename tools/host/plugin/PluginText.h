#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace host {

// Text of a plugin, of at most that many units and possibly without its closing zero, as UTF-8.
std::string ToUtf8(const char16_t* text, std::size_t units);

template <std::size_t units>
std::string ToText(const char16_t (&text)[units])
{
    return ToUtf8(text, units);
}

template <std::size_t units>
std::string ToText(const char (&text)[units])
{
    const std::string_view whole(text, units);
    return std::string(whole.substr(0, whole.find('\0')));
}

} // namespace host
