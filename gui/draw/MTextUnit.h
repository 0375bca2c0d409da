#pragma once

// A line may be broken at blanks and at control characters.
constexpr bool IsBreakCharacter(char16_t character)
{
    return character <= u' ';
}

// Control characters have neither width nor picture. A tab is a character like any other: there are no tab stops.
constexpr bool IsShownCharacter(char16_t character)
{
    return character >= u' ' || character == u'\t';
}

// One unit of a line: a character, or an object in styled text.
struct MTextUnit {
    static constexpr char16_t object = u'\uFFFC';

    char16_t character = 0;
    int advance = 0;
    int ascent = 0;
    int height = 0;

    bool IsSpace() const { return character == u' ' || character == u'\t'; }
};
