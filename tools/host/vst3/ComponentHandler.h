#pragma once

#include "tools/host/vst3/HostObject.h"

namespace host::vst3 {

// Takes what a plugin's editor would report. The host records no automation, so that it only has to agree.
class ComponentHandler : public HostObject<ComponentHandler, ComponentHandlerTable> {
public:
    ComponentHandler()
        : HostObject(functions)
    {
    }

private:
    static const ComponentHandlerTable functions;
};

inline const ComponentHandlerTable ComponentHandler::functions{
    unknown,
    [](void*, std::uint32_t) { return resultOk; },
    [](void*, std::uint32_t, double) { return resultOk; },
    [](void*, std::uint32_t) { return resultOk; },
    [](void*, std::int32_t) { return resultOk; },
};

} // namespace host::vst3
