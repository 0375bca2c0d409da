#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>

// Text in a record or buffer of fixed size, as both plugin formats exchange it: whatever is longer gets cut, and the
// terminating zero is always there. Bytes after the zero stay untouched, since some hosts give less than the formal
// size.
template <typename Unit, std::size_t size>
struct FixedText {
    Unit units[size];

    FixedText& operator=(std::basic_string_view<Unit> text)
    {
        std::size_t length = std::min(text.length(), size - 1);
        if constexpr (sizeof(Unit) == 2) {
            const bool cutsPair = length < text.length() && length > 0 && (text[length - 1] & 0xFC00) == 0xD800;
            length -= cutsPair;
        }
        std::copy_n(text.data(), length, units);
        units[length] = 0;
        return *this;
    }

    std::basic_string_view<Unit> View() const
    {
        return { units, std::size_t(std::find(units, units + size, 0) - units) };
    }
};
