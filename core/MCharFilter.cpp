#include "core/MCharFilter.h"

namespace {

constexpr bool IsDigit(char16_t c)
{
    return c >= u'0' && c <= u'9';
}
constexpr bool IsLetter(char16_t c)
{
    return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z');
}
constexpr bool IsHexaLetter(char16_t c)
{
    return (c >= u'a' && c <= u'f') || (c >= u'A' && c <= u'F');
}

} // namespace

constinit const MCharFilter MCharFilter::LettersFilter(Letters, IsLetter);
constinit const MCharFilter MCharFilter::AlphaStrictFilter(
    Letters | Digits, [](char16_t c) { return IsLetter(c) || IsDigit(c); });
constinit const MCharFilter MCharFilter::AlphaFilter(Letters | Digits | Punctuation,
    [](char16_t c) { return IsLetter(c) || IsDigit(c) || c == u'-' || c == u'.' || c == u' '; });
constinit const MCharFilter MCharFilter::IntegerFilter(Digits, [](char16_t c) { return IsDigit(c) || c == u'-'; });
constinit const MCharFilter MCharFilter::FloatFilter(
    Digits | Punctuation, [](char16_t c) { return IsDigit(c) || c == u'-' || c == u'.'; });
constinit const MCharFilter MCharFilter::IntegerHexaFilter(
    Digits | HexaLetters, [](char16_t c) { return IsDigit(c) || IsHexaLetter(c); });
constinit const MCharFilter MCharFilter::AllFilter(
    Letters | Digits | Punctuation | Special, [](char16_t) { return true; });
