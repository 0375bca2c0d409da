#pragma once

char16_t FindBaseLetter(char16_t character);

// The letter without its accents: "É" gives "E". Letters that are no accented form, as "ß" and "Ø", stay.
inline char16_t GetBaseLetter(char16_t character)
{
    return character < 0xC0 ? character : FindBaseLetter(character);
}
