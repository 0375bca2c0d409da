#pragma once

#include "tools/host/plugin/Edits.h"
#include "tools/host/vst3/HostObject.h"

namespace host::vst3 {

// Takes what a plugin's editor reports. Like the stricter hosts, it records values only inside an edit that has begun.
class ComponentHandler : public HostObject<ComponentHandler, ComponentHandlerTable> {
public:
    explicit ComponentHandler(Edits& edits)
        : HostObject(functions)
        , edits(edits)
    {
    }

private:
    static const ComponentHandlerTable functions;

    Edits& edits;
    std::atomic<int> begun = 0;
};

inline const ComponentHandlerTable ComponentHandler::functions{
    unknown,
    [](void* self, std::uint32_t) { return ++Self(self).begun, resultOk; },
    [](void* self, std::uint32_t id, double value) {
        if (Self(self).begun > 0)
            Self(self).edits.Add(id, value);
        return resultOk;
    },
    [](void* self, std::uint32_t) { return --Self(self).begun, resultOk; },
    [](void*, std::int32_t) { return resultOk; },
};

} // namespace host::vst3
