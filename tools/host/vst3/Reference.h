#pragma once

#include "tools/host/vst3/Interface.h"

#include <utility>

namespace host::vst3 {

// One reference to an interface of the plugin, given back at the end.
template <typename Table>
class Reference {
public:
    Reference() = default;
    explicit Reference(void* owned)
        : pointer(owned)
    {
    }
    Reference(Reference&& other) noexcept
        : pointer(std::exchange(other.pointer, nullptr))
    {
    }
    Reference& operator=(Reference&& other) noexcept
    {
        std::swap(pointer, other.pointer);
        return *this;
    }
    ~Reference() { Release(); }

    explicit operator bool() const { return pointer != nullptr; }
    void* Address() const { return pointer; }

    template <typename Owner, typename Function, typename... Arguments>
    auto Call(Function Owner::*entry, Arguments... arguments) const
    {
        const Table* table = *static_cast<const Table**>(pointer);
        return (table->*entry)(pointer, arguments...);
    }

    // Another interface of the same object; empty when the object refuses it.
    template <typename Other>
    Reference<Other> Ask() const
    {
        void* other = nullptr;
        const Result result = Call(&UnknownTable::queryInterface, Other::id.data(), &other);
        return Reference<Other>(result == resultOk ? other : nullptr);
    }

    // Releases the reference, and returns how many the object has left.
    int Release()
    {
        const void* held = pointer;
        const int left = held ? static_cast<int>(Call(&UnknownTable::release)) : 0;
        pointer = nullptr;
        return left;
    }

private:
    void* pointer = nullptr;
};

} // namespace host::vst3
