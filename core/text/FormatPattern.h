#pragma once

#include "core/text/MString.h"

// A numbered placeholder in a pattern with its options; see MFormat.
struct FormatPlace {
    static constexpr int maximalCount = 32;

    std::int16_t number = 0;
    std::int16_t width = 0;
    std::int16_t precision = 4;
    char fill = ' ';
    bool hexadecimal = false;
    bool sign = false;
};

// Splits a format pattern into plain characters and placeholders, for both formatting and scanning.
class FormatPattern {
public:
    explicit FormatPattern(const MString& pattern)
        : pattern(pattern)
    {
    }

    bool AtEnd() const { return at >= pattern.Length(); }
    // The next character as it is written, 0 at the end.
    char16_t Peek() const { return AtEnd() ? u'\0' : pattern[at]; }
    // Reads the next token. True for a placeholder, stored in `place`; false for a plain character, stored in
    // `character`.
    bool Next(char16_t& character, FormatPlace& place);

private:
    std::int16_t ReadNumber(int characters);
    FormatPlace ReadPlace();

    const MString& pattern;
    int at = 0;
};
