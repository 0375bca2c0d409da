#pragma once

#include <cstdint>

// Decides which characters may be typed or kept. Users hold pointers to the seven filters below.
class MCharFilter {
public:
    // The groups of keys that the on-screen keyboard offers for a filter; GetKeyClasses returns them as a bit mask.
    enum KeyClass : std::uint8_t { Letters = 1, Digits = 2, Punctuation = 4, HexaLetters = 8, Special = 16 };

    bool Accept(char16_t character) const { return accept(character); }
    std::uint8_t GetKeyClasses() const { return keyClasses; }

    static const MCharFilter LettersFilter;
    static const MCharFilter AlphaStrictFilter; // letters and digits
    static const MCharFilter AlphaFilter; // letters, digits, '-', '.' and blank
    static const MCharFilter IntegerFilter; // digits and '-'
    static const MCharFilter FloatFilter; // digits, '-' and '.'
    static const MCharFilter IntegerHexaFilter; // digits, 'a' to 'f' in either case
    static const MCharFilter AllFilter;

private:
    constexpr MCharFilter(int keyClasses, bool (*accept)(char16_t))
        : accept(accept)
        , keyClasses(static_cast<std::uint8_t>(keyClasses))
    {
    }

    bool (*accept)(char16_t);
    std::uint8_t keyClasses;
};
