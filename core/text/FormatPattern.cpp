#include "core/text/FormatPattern.h"

#include "core/MException.h"
#include "core/text/Characters.h"

#include <algorithm>

bool FormatPattern::Next(char16_t& character, FormatPlace& place)
{
    character = pattern[at++];
    if (character == u'{' && Peek() != u'{') {
        place = ReadPlace();
        return true;
    }
    const bool escaped = character == u'{' || character == u'}';
    if (escaped && !AtEnd())
        character = pattern[at++];
    return false;
}

// An optional '-' and digits within the next characters.
std::int16_t FormatPattern::ReadNumber(int characters)
{
    const int end = std::min(at + characters, pattern.Length());
    const bool negative = at < end && pattern[at] == u'-';
    at += negative;
    int number = 0;
    for (; at < end && IsDigit(pattern[at]); ++at)
        number = number * 10 + (pattern[at] - u'0');
    return static_cast<std::int16_t>(negative ? -number : number);
}

FormatPlace FormatPattern::ReadPlace()
{
    FormatPlace place;
    place.number = ReadNumber(3);
    while (!AtEnd()) {
        switch (const char16_t option = pattern[at++]) {
        case u'}':
            return place;
        case u' ':
        case u'0':
            place.fill = static_cast<char>(option);
            place.width = ReadNumber(2);
            break;
        case u'.':
            place.precision = ReadNumber(2);
            break;
        case u'+':
            place.sign = true;
            break;
        case u'x':
            place.hexadecimal = true;
            break;
        }
    }
    throw MException("Formatting string ends in an argument specification.");
}
