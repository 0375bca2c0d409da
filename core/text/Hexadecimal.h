#pragma once

#include <span>
#include <string>

// Appends two upper-case hexadecimal digits for each byte.
void AppendHexadecimal(std::string& text, std::span<const unsigned char> bytes);
