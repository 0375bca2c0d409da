#pragma once

#include "core/text/MString.h"
#include "plugin/MAudioEffectPlugin.h"

#include <functional>

// The host's end of the link to one effect. It creates the effect, and destroys it in the end.
class MPluginHost {
public:
    // Raises an exception when the function gives no effect.
    MPluginHost(MString name, MPluginFunction function);
    ~MPluginHost();
    MPluginHost(const MPluginHost&) = delete;
    MPluginHost& operator=(const MPluginHost&) = delete;

    std::int64_t Call(MPluginOperation operation, MCallbackHolder4&& arguments = {}) const;

    MAudioEffectPlugin& GetEffect() const { return static_cast<MAudioEffectPlugin&>(*effect); }
    MPluginDescription& GetDescription() const { return *description; }
    const MString& GetName() const { return name; }

    // Who answers what the effect asks, on the thread that asks. Set them before other threads know the effect.
    static constexpr int requestCount = 8;
    std::function<void(const MCallbackHolder4&)> handlers[requestCount];

private:
    static std::int64_t HandleRequest(void* context, std::int64_t request, MCallbackHolder4* arguments);

    MString name;
    MPluginFunction function;
    MPlugin* effect = nullptr;
    MPluginDescription* description = nullptr;
};
