/*
 * Converts between MString and UTF-8, in each direction with a quick way for ASCII and a slower
 * one for the rest. Encoding joins surrogate pairs into code points and writes each as one to four
 * bytes; decoding gathers the bits of a sequence in `point` and turns them back into UTF-16. The
 * two AppendCodePoint overloads do the bit work, one for each direction.
 */
#include "core/text/UTF8.h"

#include "core/text/Characters.h"

#include <algorithm>

namespace {

constexpr char32_t byteOrderMark = 0xFEFF;
constexpr char16_t broken = 1; // replaces an invalid sequence

// The lead byte tells the length and holds the top bits; each further byte carries six bits.
// U+20AC becomes E2 82 AC.
void AppendCodePoint(std::string& bytes, char32_t point)
{
    const auto continuation = [&](int shift) { bytes += static_cast<char>(0x80 | (point >> shift & 0x3F)); };
    if (point < 0x80) {
        bytes += static_cast<char>(point);
    } else if (point < 0x800) {
        bytes += static_cast<char>(0xC0 | point >> 6);
        continuation(0);
    } else if (point < 0x10000) {
        bytes += static_cast<char>(0xE0 | point >> 12);
        continuation(6);
        continuation(0);
    } else {
        bytes += static_cast<char>(0xF0 | point >> 18);
        continuation(12);
        continuation(6);
        continuation(0);
    }
}

void AppendCodePoint(std::u16string& text, char32_t point)
{
    if (point > 0x10FFFF) {
        text += broken;
    } else if (point >= 0x10000) {
        // 0xD7C0 is 0xD800 - (0x10000 >> 10), so this one addition also takes off the offset of
        // the supplementary planes: U+1F600 gives D83D DE00.
        text += static_cast<char16_t>(0xD7C0 + (point >> 10));
        text += static_cast<char16_t>(0xDC00 | (point & 0x3FF));
    } else if (point != byteOrderMark) {
        text += static_cast<char16_t>(point);
    }
}

} // namespace

void AppendUTF8(std::string& bytes, std::u16string_view text)
{
    // Most texts are ASCII alone.
    const std::size_t start = bytes.size();
    bytes.resize(start + text.size());
    char* next = bytes.data() + start;
    char16_t others = 0;
    for (const char16_t unit : text) {
        *next++ = static_cast<char>(unit);
        others |= unit;
    }
    // The OR of all units is below 0x80 only if each unit is. Otherwise the narrowed bytes are cut
    // off again and the text is encoded from its start.
    if (others < 0x80)
        return;
    bytes.resize(start);

    for (std::size_t i = 0; i < text.size(); ++i) {
        const char16_t unit = text[i];
        if (IsHighSurrogate(unit) && i + 1 < text.size() && IsLowSurrogate(text[i + 1]))
            AppendCodePoint(bytes, 0x10000 + ((unit & 0x3FFu) << 10) + (text[++i] & 0x3FFu));
        else if (!IsHighSurrogate(unit) && !IsLowSurrogate(unit))
            AppendCodePoint(bytes, unit);
    }
}

void AppendUTF8(std::string& bytes, const MString& text)
{
    text.Read([&](auto characters) {
        if constexpr (std::is_same_v<decltype(characters), std::string_view>)
            bytes += characters; // literals are ASCII
        else
            AppendUTF8(bytes, characters);
    });
}

std::string ToUTF8(const MString& text)
{
    std::string bytes;
    AppendUTF8(bytes, text);
    return bytes;
}

bool IsASCII(std::string_view bytes)
{
    // Checking all bytes without a branch is quicker than stopping at the first one that isn't ASCII.
    unsigned char others = 0;
    for (const unsigned char byte : bytes)
        others |= static_cast<unsigned char>(byte - 1) | byte; // 0 and bytes above 127 set the highest bit
    return others < 0x80;
}

MString FromUTF8(std::span<const unsigned char> bytes)
{
    const std::string_view narrow(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    // A zero byte fails this test, too, so such input reaches the loop below, which ends there.
    if (IsASCII(narrow))
        return MString::FromCStringCopy(narrow);

    std::u16string text;
    // Enough for any input: no sequence gives more units than it has bytes.
    text.reserve(bytes.size());
    char32_t point = 0;
    int pending = 0;
    for (const unsigned char byte : bytes) {
        if (pending > 0 && (byte & 0xC0) == 0x80) {
            point = point << 6 | (byte & 0x3F);
            if (--pending == 0)
                AppendCodePoint(text, point);
            continue;
        }
        // The byte that breaks a sequence is then read as a start of its own: E2 82 41 gives
        // U+0001 and "A".
        if (pending > 0)
            text += broken;
        pending = 0;
        if (byte == 0)
            break;
        if (byte < 0x80) {
            text += byte;
        } else if (byte >= 0xC0 && byte < 0xF8) {
            pending = byte < 0xE0 ? 1 : byte < 0xF0 ? 2 : 3;
            // Keeps the payload of the lead byte: 5, 4 or 3 bits for 1, 2 or 3 pending bytes.
            point = byte & (0x3F >> pending);
        }
    }
    return MString(text);
}
