#pragma once

#include "core/MObject.h"

#include <cstdint>

// A value in passing: an integer, a pointer, or an object that goes with it. Its layout is part of the interface
// between effects and their hosts, so it releases nothing by itself.
struct MCallbackHolder {
    enum Kind : std::uint32_t { Empty, Plain, Owned };

    Kind kind = Empty;
    std::int64_t value = 0;

    void Reset()
    {
        if (kind == Owned)
            delete reinterpret_cast<MObject*>(value);
        kind = Empty;
    }
};
static_assert(sizeof(MCallbackHolder) == 16);

// The arguments of one call through that interface.
struct MCallbackHolder4 {
    MCallbackHolder cells[4];

    void Reset()
    {
        for (int i = 3; i >= 0; --i)
            cells[i].Reset();
    }
};
