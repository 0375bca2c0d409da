#include "core/Hexadecimal.h"

#include "core/MException.h"

void AppendHexadecimal(std::string& text, std::span<const unsigned char> bytes)
{
    std::size_t end = text.size();
    text.resize(end + 2 * bytes.size());
    for (unsigned char byte : bytes) {
        text[end++] = "0123456789ABCDEF"[byte >> 4];
        text[end++] = "0123456789ABCDEF"[byte & 15];
    }
}

int HexDigitValue(char16_t digit)
{
    if (digit >= '0' && digit <= '9')
        return digit - '0';
    const int letter = digit | 0x20;
    if (letter >= 'a' && letter <= 'f')
        return letter - 'a' + 10;
    throw MException("Invalid character to be converted to a number.");
}
