#pragma once

#include "core/text/MString.h"

#include <optional>
#include <span>

// The names of an enumeration's items, in the order of the items. Documents, control descriptions and windows know the
// items by them: a name that files may hold is never changed, and its item never moves.
struct MEnumNames {
    std::span<const char* const> names;
    int fallback = 0; // the item of an empty or unknown name
    int unchoosable = 0; // how many items at the end can be shown, but neither chosen nor parsed
    const char* strictName = nullptr; // if set, Parse raises for unknown names and uses this name in the error

    int Count() const { return static_cast<int>(names.size()) - unchoosable; }
    // Empty for an item outside the enumeration.
    MString Get(int item) const;
    // Find an item by its name, without regard to case and accents. Parse gives `fallback` when there is none.
    std::optional<int> Find(const MString& text) const;
    int Parse(const MString& text) const;
};

// Specialised beside each enumeration that has names. MValueEnum works with every such enumeration.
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
