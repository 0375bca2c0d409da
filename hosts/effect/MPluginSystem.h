#pragma once

#include "hosts/effect/MAudioEffectPluginHost.h"

// Creates effects from the interface function that their library exports.
class MPluginSystem {
public:
    enum class Status { Created = 0, NoFunction = 4, NoEffect = 5, NoDescription = 6 };

    // Creates an effect and the connection to it. `link` is set only when the result is Created.
    static Status CreateEffect(
        const MString& name, MPluginInterfaceFunction function, std::unique_ptr<MAudioEffectPluginHost>& link);

    // Creates the effect without a connection, to wrap it in a plugin. Its library must be of the same build. Raises on
    // failure.
    static std::unique_ptr<MAudioEffectPlugin> CreateEffectObject(MPluginInterfaceFunction function);
};
