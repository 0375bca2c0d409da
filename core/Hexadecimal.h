#pragma once

#include <span>
#include <string>

// Two upper-case digits for each byte.
void AppendHexadecimal(std::string& text, std::span<const unsigned char> bytes);

// 0 to 15; a character that is no hexadecimal digit raises.
int HexDigitValue(char16_t digit);
