#pragma once

#include "core/MShared.h"

#include <concepts>

// Where a value object keeps its value: in itself, or in a field of someone else that it edits in place. The field has
// to outlive the value object.
template <typename T>
class MValueStorage {
public:
    MValueStorage(T own = {})
        : own(own)
    {
    }
    // These two are templates so that a plain 0 is taken as a value, not as a null pointer.
    template <std::same_as<T> Field>
    MValueStorage(Field* field)
        : field(field)
    {
    }
    template <std::same_as<MShared<T>> Field>
    MValueStorage(Field* field)
        : shared(field)
    {
    }

    T Get() const
    {
        if (field)
            return *field;
        return shared ? *shared : own;
    }
    void Set(T value)
    {
        if (field)
            *field = value;
        else
            (shared ? *shared : own) = value;
    }

private:
    MShared<T> own;
    T* field = nullptr;
    MShared<T>* shared = nullptr;
};
