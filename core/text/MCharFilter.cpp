#include "core/text/MCharFilter.h"

#include "core/text/Characters.h"

namespace {

constexpr bool IsLetter(char16_t c)
{
    return ToLowerASCII(c) >= u'a' && ToLowerASCII(c) <= u'z';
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
    Digits | HexaLetters, [](char16_t c) { return GetDigitValue(c) < 16; });
constinit const MCharFilter MCharFilter::AllFilter(
    Letters | Digits | Punctuation | Special, [](char16_t) { return true; });
