#pragma once

// Character classes for parsing. They know only ASCII: other characters belong to no class and have no case.

constexpr bool IsBlank(char16_t c)
{
    return c <= u' '; // control characters, too
}

constexpr bool IsDigit(char16_t c)
{
    return c >= u'0' && c <= u'9';
}

constexpr char16_t ToLowerASCII(char16_t c)
{
    return c >= u'A' && c <= u'Z' ? c + 32 : c;
}

constexpr char16_t ToUpperASCII(char16_t c)
{
    return c >= u'a' && c <= u'z' ? c - 32 : c;
}

// The value of a digit in any radix up to 16, or 16 for every other character.
constexpr int GetDigitValue(char16_t c)
{
    if (IsDigit(c))
        return c - u'0';
    const char16_t letter = ToLowerASCII(c);
    return letter >= u'a' && letter <= u'f' ? letter - u'a' + 10 : 16;
}

// The two halves of a UTF-16 surrogate pair.
constexpr bool IsHighSurrogate(char16_t c)
{
    return c >= 0xD800 && c < 0xDC00;
}

constexpr bool IsLowSurrogate(char16_t c)
{
    return c >= 0xDC00 && c < 0xE000;
}

// Converts a byte to the character with the same code, without sign extension.
constexpr char16_t Widen(char c)
{
    return static_cast<unsigned char>(c);
}
constexpr char16_t Widen(char16_t c)
{
    return c;
}
