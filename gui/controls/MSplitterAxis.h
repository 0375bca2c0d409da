#pragma once

#include <optional>
#include <vector>

// The columns of a splitter, or its rows, with a separator between each two. Places count from the first one's start.
struct MSplitterAxis {
    struct Entry {
        double size = 100; // pixels, and the proportion in which it shares another length
        int minimum = 1;
    };

    static constexpr double tolerance = 1e-6; // of sizes, for rounding errors

    int Count() const { return static_cast<int>(entries.size()); }
    int GetMinimalLength() const;
    int GetStart(int index) const;
    int GetExtent(int index) const { return static_cast<int>(entries[index].size + tolerance); }
    int GetSeparatorStart(int index) const { return GetStart(index) + GetExtent(index); } // of the one after it
    std::optional<int> FindSeparator(int place) const;

    // Scales the sizes to a length. Those that get less than their minimum take it from the others, if these have it.
    void Distribute(int length);
    // Only its two neighbours change, and neither below its minimum.
    void MoveSeparator(int index, int start);

    std::vector<Entry> entries;
    int separator = 0; // its thickness
};
