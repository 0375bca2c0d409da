#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// References such as "&lt;" and "&#10;", in XML and in the markup of labels.

// Resolves references. Returns `text` itself when it has none, and otherwise a view of `decoded`, which receives the
// result. Unknown references stay as they are.
std::u16string_view DecodeXmlEntities(std::u16string_view text, std::u16string& decoded);

// Whether a character has to be escaped in text and attribute values.
constexpr bool HasXmlReference(char16_t c)
{
    constexpr auto bit = [](char referenced) { return std::uint64_t(1) << referenced; };
    constexpr std::uint64_t all = bit('&') | bit('<') | bit('>') | bit('\'') | bit('"') | bit('\n');
    return c < 64 && (all >> c & 1) != 0;
}

// "&amp;" for '&' and so on.
std::u16string_view GetXmlReference(char16_t character);
