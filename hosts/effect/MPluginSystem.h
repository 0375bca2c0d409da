#pragma once

#include "hosts/effect/MAudioEffectPluginHost.h"

// Creates effects of which only the interface function is known.
class MPluginSystem {
public:
    enum class Status { Created = 0, NoFunction = 4, NoEffect = 5, NoDescription = 6 };

    // The link is set only when the effect was created.
    static Status CreateEffect(
        const MString& name, MPluginInterfaceFunction function, std::unique_ptr<MAudioEffectPluginHost>& link);

    // The effect itself, to make a plugin of it; its library has to be of the same build. Raises when there is none.
    static std::unique_ptr<MAudioEffectPlugin> CreateEffectObject(MPluginInterfaceFunction function);
};
