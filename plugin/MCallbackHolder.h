#pragma once

#include "core/MObject.h"

#include <concepts>
#include <cstdint>
#include <type_traits>

// One cell of the arguments that hosts and effects call each other with: 16 bytes, laid out the same in every library.
struct MCallbackHolder {
    enum Kind : std::uint32_t { Empty, Value, OwnedObject };

    MCallbackHolder() = default;
    MCallbackHolder(std::integral auto number)
        : kind(Value)
        , value(static_cast<std::int64_t>(number))
    {
    }
    // Pointers are stored as they are; floating-point numbers are passed by their address.
    template <typename Target>
    MCallbackHolder(Target* target)
        : kind(Value)
        , value(reinterpret_cast<std::int64_t>(target))
    {
    }
    ~MCallbackHolder() { Reset(); }
    MCallbackHolder(const MCallbackHolder&) = delete;
    MCallbackHolder& operator=(const MCallbackHolder&) = delete;

    void SetOwnedObject(MObject* object)
    {
        Reset();
        kind = OwnedObject;
        value = reinterpret_cast<std::int64_t>(object);
    }
    void Reset()
    {
        if (kind == OwnedObject)
            delete As<MObject*>();
        kind = Empty;
    }

    int AsInt() const { return static_cast<int>(value); }
    template <typename Pointer>
    requires std::is_pointer_v<Pointer> Pointer As()
    const { return reinterpret_cast<Pointer>(value); }

    std::uint32_t kind = Empty;
    std::int64_t value = 0;
};

static_assert(sizeof(MCallbackHolder) == 16 && sizeof(void*) == 8);

// The arguments of one call. The callee may leave results in them; what they own dies with them.
struct MCallbackHolder4 {
    MCallbackHolder cells[4];

    const MCallbackHolder& operator[](int index) const { return cells[index]; }
    MCallbackHolder& operator[](int index) { return cells[index]; }
};
