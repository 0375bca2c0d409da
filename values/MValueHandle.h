#pragma once

#include "values/MValue.h"

#include <concepts>
#include <memory>

// The value that a control is bound to: one that it is handed to keep, one that outlives it, or none. Copies share it.
class MValueHandle {
public:
    MValueHandle() = default;
    MValueHandle(MValue& outliving)
        : value(std::shared_ptr<MValue>(), &outliving)
    {
    }
    template <std::derived_from<MValue> Value>
    MValueHandle(std::unique_ptr<Value> kept)
        : value(std::move(kept))
    {
    }

    MValue* Get() const { return value.get(); }
    MValue* operator->() const { return Get(); }
    MValue& operator*() const { return *value; }
    explicit operator bool() const { return value != nullptr; }

private:
    std::shared_ptr<MValue> value;
};
