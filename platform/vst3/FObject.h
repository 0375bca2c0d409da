#pragma once

#include "platform/vst3/FUnknown.h"
#include <atomic>
#include <type_traits>

namespace Steinberg {

// Makes a complete object of a class: new FObject<Processor, IComponent, IAudioProcessor>(arguments...). It has one
// count of references for all its interfaces, starting with the creator's, and hands out the listed interfaces with
// everything they extend. Whatever isn't listed is refused.
template <typename Class, typename... Interfaces>
class FObject final : public Class {
public:
    using Class::Class;

    Result queryInterface(const Uid& id, void** object) override
    {
        if (!object)
            return kInvalidArgument;
        *object = nullptr;
        ((*object = Find<Interfaces>(this, id)) || ...);
        if (!*object)
            return kNoInterface;
        addRef();
        return kResultOk;
    }

    std::uint32_t addRef() override { return ++references; }

    std::uint32_t release() override
    {
        const std::uint32_t left = --references;
        if (left == 0)
            delete this;
        return left;
    }

private:
    ~FObject() = default;

    // Finds the interface with this id among `Interface` and those it extends. Each has its own address inside the
    // object, so the pointer is converted before it is handed out.
    template <typename Interface>
    static void* Find(Interface* object, const Uid& id)
    {
        if (id == Interface::iid)
            return object;
        if constexpr (!std::is_same_v<Interface, FUnknown>)
            return Find<typename Interface::Extends>(object, id);
        return nullptr;
    }

    std::atomic<std::uint32_t> references = 1;
};

} // namespace Steinberg
