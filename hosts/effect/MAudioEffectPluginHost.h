#pragma once

#include "hosts/effect/MPluginInterface.h"
#include "plugin/MAudioEffectPlugin.h"

#include <functional>
#include <map>

// The host's end of the numbered operations: the link to one effect, of this library or another one, which stays loaded
// meanwhile. MPluginSystem makes it; the effect goes with it.
class MAudioEffectPluginHost {
public:
    ~MAudioEffectPluginHost() { Close(); }
    MAudioEffectPluginHost(const MAudioEffectPluginHost&) = delete;
    MAudioEffectPluginHost& operator=(const MAudioEffectPluginHost&) = delete;

    const MString& GetName() const { return name; }
    MPluginDescription& GetDescription() const { return *description; }

    // -1 once the effect is gone.
    std::int64_t Call(MPluginOperation operation, MCallbackHolder4&& arguments = {});
    void* GetEffectObject();
    int GetAnalyzerLatency() { return static_cast<int>(Call(MPluginOperation::GetAnalyzerLatency)); }
    void ProcessUpdate() { Call(MPluginOperation::ProcessUpdate); }
    // Destroys the effect.
    void Close();
    // For an owner that calls the effect directly, as a plugin does; the link has none afterwards.
    std::unique_ptr<MAudioEffectPlugin> ReleaseEffect();

    // They are set before other threads know the effect, and run on the thread that asks.
    std::map<MPluginRequest, std::function<void(MCallbackHolder4& arguments)>> handlers;
    // 0 for every request that effects may make, with or without a handler; -1 for others and when the handler fails.
    std::int64_t HandleHostOperation(std::int64_t request, MCallbackHolder4& arguments);

    // What its owners attach to it, under numbers of their choice.
    std::map<std::int32_t, MCallbackHolder> userData;

private:
    friend class MPluginSystem;

    MAudioEffectPluginHost(MString name, MPluginInterfaceFunction function);
    bool Open();

    const MString name;
    const MPluginInterfaceFunction function;
    void* effect = nullptr;
    MPluginDescription* description = nullptr;
};
