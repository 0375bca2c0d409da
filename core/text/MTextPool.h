#pragma once

#include "core/text/MString.h"

// Allocates the many short texts of a document in shared blocks instead of one block each. A block lives as long as any
// of its texts, so blocks are kept small.
class MTextPool {
public:
    MTextPool() = default;
    MTextPool(const MTextPool&) = delete;
    ~MTextPool() { LeavePage(); }

    MString Add(std::u16string_view text);

private:
    void LeavePage();

    MString page; // an empty text that keeps the current block alive
    int used = 0; // characters taken from the current block
    // References to the block that were counted in advance for texts to come: an atomic increment for each text would
    // cost more than all the rest of Add.
    int spareReferences = 0;
};
