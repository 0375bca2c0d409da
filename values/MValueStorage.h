#pragma once

#include "core/MShared.h"

// Where a value object keeps its value: in itself, or in a field of someone else that it edits in place. The field has
// to outlive the value object.
template <typename T>
class MValueStorage {
public:
    MValueStorage(T own = {})
        : own(own)
    {
    }
    MValueStorage(T* field)
        : field(field)
    {
    }
    MValueStorage(MShared<T>* field)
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
