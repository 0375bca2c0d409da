#pragma once

#include "core/text/Hexadecimal.h"

#include <string_view>

// Web addresses and forms have "%" and two digits in place of a byte that they can't hold as it is.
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
