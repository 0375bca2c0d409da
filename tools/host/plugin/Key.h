#pragma once

#include <cctype>
#include <cstdint>

namespace host {

// A key as both formats tell plugins of it: by its character, or else by a number of the formats.
struct Key {
    explicit Key(int code) // as Windows numbers it
    {
        constexpr struct {
            int code;
            std::int16_t number;
        } numbers[]{ { 8, 1 }, { 9, 2 }, { 13, 4 }, { 27, 6 }, { 32, 7 }, { 37, 11 }, { 38, 12 }, { 39, 13 },
            { 40, 14 } };
        for (const auto& known : numbers)
            if (known.code == code)
                number = known.number;
        if (code <= 'Z' && std::isalnum(code)) // above are other keys
            character = static_cast<char16_t>(std::tolower(code));
    }

    char16_t character = 0;
    std::int16_t number = 0;
};

} // namespace host
