#pragma once

#include "core/MString.h"

#include <span>

// The names of an enumeration's items, in their order. Documents store them: none may be changed or moved.
class MEnumNames {
public:
    // The fallback is the item that an unknown name stands for.
    constexpr explicit MEnumNames(std::span<const char* const> names, int fallback = 0)
        : names(names)
        , fallback(fallback)
    {
    }

    int Count() const { return static_cast<int>(names.size()); }
    // Empty for an item outside the enumeration.
    MString Get(int item) const { return item >= 0 && item < Count() ? MString(names[item]) : MString(); }
    // Without regard to case and accents.
    int Parse(const MString& text) const;

private:
    std::span<const char* const> names;
    int fallback;
};

// Specialised beside each enumeration that has names.
template <typename Enum>
const MEnumNames& GetEnumNames();

template <typename Enum>
MString GetEnumName(Enum item)
{
    return GetEnumNames<Enum>().Get(static_cast<int>(item));
}

template <typename Enum>
Enum ParseEnumName(const MString& text)
{
    return static_cast<Enum>(GetEnumNames<Enum>().Parse(text));
}
