#pragma once

#include "tools/host/vst3/HostObject.h"

namespace host::vst3 {

// The host's description of itself, which it hands to a plugin that it initialises.
class HostApplication : public HostObject<HostApplication, HostApplicationTable> {
public:
    HostApplication()
        : HostObject(functions)
    {
    }

private:
    static const HostApplicationTable functions;
};

inline const HostApplicationTable HostApplication::functions{
    unknown,
    [](void*, char16_t* out) {
        std::char_traits<char16_t>::copy(out, u"Small host", 11);
        return resultOk;
    },
    [](void*, const void*, const void*, void** out) {
        *out = nullptr;
        return noInterface;
    },
};

} // namespace host::vst3
