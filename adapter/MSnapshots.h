#pragma once

#include "io/xml/MXMLDocument.h"

#include <array>

// The snapshots A to H: eight sets of settings that users and MIDI program changes switch between. The plugin itself
// holds the current settings; the current snapshot's element is updated only when it is left or asked for.
struct MSnapshots {
    static constexpr int count = 8;
    static MString GetName(int index) { return MString("ABCDEFGH").Mid(index, 1); }

    // The plugin's own settings are the current snapshot, so only the others are stored as children.
    void Store(const MXMLDocument& document);

    // Elements are replaced, never changed, so that copying all snapshots is cheap.
    using Snapshot = std::shared_ptr<const MXMLElement>;
    std::array<Snapshot, count> items;
    // What the snapshots held before a morph that the user may still take back; null for those that it hasn't changed.
    std::array<Snapshot, count> beforeMorph;
    MShared<int> current = 0;
    MShared<int> previous = -1; // the one that was left last, or -1; not stored
};
