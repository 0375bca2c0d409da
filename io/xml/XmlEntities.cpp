/*
 * Translates between special characters and their XML references. Decoding copies plain text up to
 * each '&', tries a numeric reference and then a named one, and goes on behind what was used. The
 * table of entities serves both directions, and its characters have to match those in
 * HasXmlReference, since the writer looks up a reference for each character that this function
 * reports.
 */
#include "io/xml/XmlEntities.h"

#include "core/text/Characters.h"
#include "io/xml/FindFirst.h"

namespace {

struct Entity {
    char16_t character;
    std::u16string_view reference;
};

// A line feed has a reference because reading takes a plain one for a blank.
constexpr Entity entities[] = { { '&', u"&amp;" }, { '<', u"&lt;" }, { '>', u"&gt;" }, { '\'', u"&apos;" },
    { '"', u"&quot;" }, { '\n', u"&#10;" } };

// Decodes a numeric reference such as "&#233;" or "&#xE9;". Returns the number of characters used, 0 when there is no
// such reference.
std::size_t DecodeNumber(std::u16string_view text, std::u16string& target)
{
    if (!text.starts_with(u"&#"))
        return 0;
    std::size_t used = 2;
    const bool hexadecimal = text.size() > used && ToLowerASCII(text[used]) == 'x';
    used += hexadecimal;
    const int radix = hexadecimal ? 16 : 10;
    const std::size_t firstDigit = used;
    char32_t code = 0;
    // Stopping beyond the largest code point keeps a long row of digits from overflowing `code`;
    // the check below then rejects the number.
    for (; used < text.size() && code <= 0x10FFFF; ++used) {
        const int digit = GetDigitValue(text[used]);
        if (digit >= radix)
            break;
        code = code * radix + digit;
    }
    const bool isSurrogate = code >= 0xD800 && code < 0xE000;
    if (used == firstDigit || code == 0 || code > 0x10FFFF || isSurrogate)
        return 0;
    // Codes above 0xFFFF need a surrogate pair. 0xD7C0 is 0xD800 less 0x40, the share of 0x10000
    // in the shifted code: 0x1F600 gives 0xD83D and 0xDE00.
    if (code > 0xFFFF) {
        target += static_cast<char16_t>(0xD7C0 + (code >> 10));
        target += static_cast<char16_t>(0xDC00 + (code & 0x3FF));
    } else {
        target += static_cast<char16_t>(code);
    }
    // The semicolon may be missing: "&#65;" uses five characters, "&#65 " four, and its blank
    // stays in the text.
    return used + (used < text.size() && text[used] == ';');
}

// The character after the name belongs to the reference, whatever it is.
std::size_t DecodeName(std::u16string_view text, std::u16string& target)
{
    for (const auto& [character, reference] : entities) {
        // The name is compared without its semicolon and regardless of case, so "&LT;" and "&lt "
        // both give '<' and use four characters.
        const std::size_t length = reference.size() - 1;
        std::size_t same = 0;
        while (same < length && same < text.size() && ToLowerASCII(text[same]) == reference[same])
            ++same;
        if (same == length) {
            target += character;
            return length + (text.size() > length);
        }
    }
    return 0;
}

} // namespace

std::u16string_view DecodeXmlEntities(std::u16string_view text, std::u16string& decoded)
{
    decoded.clear();
    for (;;) {
        const std::size_t plain = FindFirst(text, 0, [](char16_t c) { return c == '&'; });
        // Every round adds at least one character, so an empty `decoded` means that no '&' was met
        // and `text` is still whole.
        if (plain == text.size())
            return decoded.empty() ? text : decoded += text;
        decoded += text.substr(0, plain);
        text.remove_prefix(plain);
        // Adds nothing when it returns 0, so the next attempt starts from the same state.
        std::size_t used = DecodeNumber(text, decoded);
        if (used == 0)
            used = DecodeName(text, decoded);
        if (used == 0) {
            decoded += u'&';
            used = 1;
        }
        // Decoded characters are not looked at again: "&amp;lt;" becomes "&lt;" and not '<'.
        text.remove_prefix(used);
    }
}

std::u16string_view GetXmlReference(char16_t character)
{
    for (const Entity& entity : entities)
        if (entity.character == character)
            return entity.reference;
    return {};
}
