#pragma once

// The kinds of ASCII characters that texts are read by. No other character is any of them or has another case here.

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

// The first and the second unit of a character that takes two.
constexpr bool IsHighSurrogate(char16_t c)
{
    return c >= 0xD800 && c < 0xDC00;
}

constexpr bool IsLowSurrogate(char16_t c)
{
    return c >= 0xDC00 && c < 0xE000;
}

// A byte as a character of its own, whatever the sign of char.
constexpr char16_t Widen(char c)
{
    return static_cast<unsigned char>(c);
}
constexpr char16_t Widen(char16_t c)
{
    return c;
}
