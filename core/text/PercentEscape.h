#pragma once

#include "core/text/Hexadecimal.h"

#include <string_view>

// Percent-encodes bytes for web addresses and forms: each byte that `keep` rejects becomes "%" and two hex digits.
template <typename Keep>
std::string PercentEscape(std::string_view bytes, Keep&& keep)
{
    std::string escaped;
    for (const char& byte : bytes) {
        if (keep(byte)) {
            escaped += byte;
        } else {
            escaped += '%';
            AppendHexadecimal(escaped, { reinterpret_cast<const unsigned char*>(&byte), 1 });
        }
    }
    return escaped;
}
