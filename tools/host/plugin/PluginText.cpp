/*
 * Converts UTF-16 text from plugins to UTF-8, stopping at a zero or at the given length.
 */
#include "tools/host/plugin/PluginText.h"

namespace host {

std::string ToUtf8(const char16_t* text, std::size_t units)
{
    std::string result;
    for (std::size_t i = 0; i < units && text[i]; ++i) {
        char32_t code = text[i];
        const bool pair = (code & 0xFC00) == 0xD800 && i + 1 < units && (text[i + 1] & 0xFC00) == 0xDC00;
        // 0xD83D and 0xDE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600; the increment skips the
        // second unit.
        if (pair)
            code = 0x10000 + ((code & 0x3FF) << 10) + (text[++i] & 0x3FF);
        if (code < 0x80) {
            result += static_cast<char>(code);
            continue;
        }
        const int following = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        constexpr unsigned char heads[]{ 0, 0xC0, 0xE0, 0xF0 };
        // 0x20AC has two following bytes: 0xE0 | 2 makes 0xE2, then come 0x82 and 0xAC.
        result += static_cast<char>(heads[following] | (code >> (6 * following)));
        for (int k = following - 1; k >= 0; --k)
            result += static_cast<char>(0x80 | ((code >> (6 * k)) & 0x3F));
    }
    return result;
}

} // namespace host
