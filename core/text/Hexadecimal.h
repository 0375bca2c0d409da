#pragma once

#include <span>
#include <string>

// Two upper-case digits for each byte.
void AppendHexadecimal(std::string& text, std::span<const unsigned char> bytes);
