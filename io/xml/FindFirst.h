#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

// The index of the first character from `position` on for which `stops` is true, or the text's size. Long texts are
// scanned in blocks, which compilers vectorize.
template <typename Character, typename Stops>
std::size_t FindFirst(std::basic_string_view<Character> text, std::size_t position, Stops stops)
{
    const auto walkUntil = [&](std::size_t end) {
        while (position < end && !stops(text[position]))
            ++position;
        return position < end;
    };
    constexpr std::size_t block = 32;
    if (walkUntil(std::min(position + block / 2, text.size())))
        return position;
    for (; text.size() - position >= block; position += block) {
        std::uint16_t any = 0;
        for (std::size_t i = 0; i < block; ++i)
            any |= stops(text[position + i]) ? 1 : 0;
        if (any)
            break;
    }
    walkUntil(text.size());
    return position;
}
