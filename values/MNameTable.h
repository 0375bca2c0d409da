#pragma once

#include "core/MString.h"

#include <span>

// The names of an enumeration's items, in the order of the items. Documents, control descriptions and windows know the
// items by them: a name that files may hold is never changed, and its item never moves.
//
// An enumeration gets its table beside its definition:
//
//     enum class MCaptionType { None, Small, Normal, Large };
//     inline constexpr const char* captionTypeNames[] = { "none", "small", "normal", "large" };
//     template<> inline constexpr MNameTable nameTable<MCaptionType>{ .names = captionTypeNames };
//
// GetEnumName, ParseEnum and MValueEnum then work with it.
struct MNameTable {
    std::span<const char* const> names;
    int fallback = 0; // the item of an empty or unknown name
    int unchoosable = 0; // how many items at the end can be shown, but neither chosen nor read
    const char* strictName = nullptr; // unknown names raise an error that calls the enumeration so

    int GetCount() const { return static_cast<int>(names.size()) - unchoosable; }
    // Empty for an item without a name.
    MString GetName(int item) const;
    // Names compare without regard to case and accents.
    int Parse(const MString& name) const;
};

template <typename E>
extern const MNameTable nameTable;

template <typename E>
MString GetEnumName(E item)
{
    return nameTable<E>.GetName(static_cast<int>(item));
}

template <typename E>
E ParseEnum(const MString& name)
{
    return static_cast<E>(nameTable<E>.Parse(name));
}
