#pragma once

#include "core/text/MString.h"

// Makes short texts by the thousand, as documents have them: they share blocks of memory instead of one each. A block
// lives as long as any of its texts, so it is small.
class MTextPool {
public:
    MTextPool() = default;
    MTextPool(const MTextPool&) = delete;
    ~MTextPool() { LeavePage(); }

    MString Add(std::u16string_view text);

private:
    void LeavePage();

    MString page; // an empty text that holds the present block
    int used = 0; // characters of the block
    // References to the block that are counted already and wait for texts: one atomic step each would take longer than
    // all the rest.
    int spareReferences = 0;
};
