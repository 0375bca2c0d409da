#pragma once

#include <array>

// A character set of one byte a character. The bytes below 0x80 are ASCII in all of them.
struct CodePage {
    std::array<const char*, 7> names; // the first one is its own name, the others are aliases
    std::array<char16_t, 128> upperHalf; // the characters of the bytes from 0x80; U+FFFD where there is none
};

inline constexpr int codePageCount = 28;
extern const CodePage codePages[codePageCount];
