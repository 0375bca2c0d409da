#pragma once

#include <optional>
#include <vector>

// The columns of a splitter, or its rows, with a separator between each two. Positions count from the start of the
// first column or row.
struct MSplitterAxis {
    struct Entry {
        double size = 100; // in pixels; also the entry's share when the total length changes
        int minimum = 1;
    };

    static constexpr double tolerance = 1e-6; // of sizes, for rounding errors

    int Count() const { return static_cast<int>(entries.size()); }
    int GetMinimalLength() const;
    int GetStart(int index) const;
    int GetExtent(int index) const { return static_cast<int>(entries[index].size + tolerance); }
    // Where the separator after an entry starts.
    int GetSeparatorStart(int index) const { return GetStart(index) + GetExtent(index); }
    std::optional<int> FindSeparator(int place) const;

    // Scales the sizes to a total length. Entries that fall below their minimum take the difference from the others.
    void Distribute(int length);
    // Moves a separator. Only its two neighbours change size, and neither goes below its minimum.
    void MoveSeparator(int index, int start);

    std::vector<Entry> entries;
    int separator = 0; // the thickness of a separator
};
