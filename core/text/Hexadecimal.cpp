#include "core/text/Hexadecimal.h"

void AppendHexadecimal(std::string& text, std::span<const unsigned char> bytes)
{
    std::size_t end = text.size();
    text.resize(end + 2 * bytes.size());
    for (unsigned char byte : bytes) {
        text[end++] = "0123456789ABCDEF"[byte >> 4];
        text[end++] = "0123456789ABCDEF"[byte & 15];
    }
}
