#pragma once

#include <memory>

struct MOwnership {
    bool owned = true;

    template <typename T>
    void operator()(T* object) const
    {
        if (owned)
            delete object;
    }
};

// A pointer that may or may not own its object: MOwnedPointer<T>(object) deletes it, MOwnedPointer<T>(object, {false})
// leaves it to its owner.
template <typename T>
using MOwnedPointer = std::unique_ptr<T, MOwnership>;
