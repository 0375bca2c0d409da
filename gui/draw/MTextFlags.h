#pragma once

#include <cstdint>

// How a text stands in its rectangle: at most one horizontal place, at most one vertical one, and SingleLine.
enum class MTextFlags : std::uint8_t {
    LeftTop = 0,

    Center = 1,
    Right = 2,
    Justify = 3, // lines that were wrapped are spread over the whole width

    Bottom = 4,
    Middle = 8,

    SingleLine = 16, // no wrapping, and nothing after the first line feed

    Caption = Middle | SingleLine, // what rows, tabs and most labels want
};

constexpr MTextFlags operator|(MTextFlags a, MTextFlags b)
{
    return static_cast<MTextFlags>(static_cast<int>(a) | static_cast<int>(b));
}

constexpr MTextFlags operator&(MTextFlags a, MTextFlags b)
{
    return static_cast<MTextFlags>(static_cast<int>(a) & static_cast<int>(b));
}

constexpr bool HasFlag(MTextFlags flags, MTextFlags wanted)
{
    return (flags & wanted) == wanted;
}
