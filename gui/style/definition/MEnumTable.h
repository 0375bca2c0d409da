#pragma once

#include <array>
#include <cstddef>

// One entry for every item of an enumeration, up to and including `last`.
template <auto last, typename Entry>
class MEnumTable {
public:
    using Enum = decltype(last);

    Entry& operator[](Enum item) { return entries[std::size_t(item)]; }
    const Entry& operator[](Enum item) const { return entries[std::size_t(item)]; }
    const Entry& GetOr(Enum item, const Entry& missing) const
    {
        return std::size_t(item) < count ? (*this)[item] : missing;
    }

    static constexpr auto Items()
    {
        std::array<Enum, count> items{};
        for (std::size_t i = 0; i < count; ++i)
            items[i] = Enum(i);
        return items;
    }

private:
    static constexpr std::size_t count = std::size_t(last) + 1;

    std::array<Entry, count> entries{};
};
