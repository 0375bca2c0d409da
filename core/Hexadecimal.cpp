#include "core/Hexadecimal.h"

#include "core/Characters.h"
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
    const int value = GetDigitValue(digit);
    if (value > 15)
        throw MException("Invalid character to be converted to a number.");
    return value;
}
