#pragma once

#include "hosts/effect/MPluginInterface.h"
#include "plugin/MAudioEffectPlugin.h"

#include <functional>
#include <map>

// The host's connection to one effect, which it drives through numbered operations (MPluginOperation). The effect may
// be in another library, which must then stay loaded. Created by MPluginSystem; destroying it destroys the effect.
class MAudioEffectPluginHost {
public:
    ~MAudioEffectPluginHost() { Close(); }
    MAudioEffectPluginHost(const MAudioEffectPluginHost&) = delete;
    MAudioEffectPluginHost& operator=(const MAudioEffectPluginHost&) = delete;

    const MString& GetName() const { return name; }
    MPluginDescription& GetDescription() const { return *description; }

    // Runs an operation of the effect. Returns -1 once the effect has been closed or released.
    std::int64_t Call(MPluginOperation operation, MCallbackHolder4&& arguments = {});
    void* GetEffectObject();
    int GetAnalyzerLatency() { return static_cast<int>(Call(MPluginOperation::GetAnalyzerLatency)); }
    void ProcessUpdate() { Call(MPluginOperation::ProcessUpdate); }
    // Destroys the effect.
    void Close();
    // Hands the effect over to an owner that calls it directly, as a plugin does. The connection is closed afterwards.
    std::unique_ptr<MAudioEffectPlugin> ReleaseEffect();

    // Handlers for the effect's requests. Set them before other threads can reach the effect; they run on the thread
    // that makes the request.
    std::map<MPluginRequest, std::function<void(MCallbackHolder4& arguments)>> handlers;
    // Answers a request of the effect: 0 for every known request, with or without a handler; -1 for an unknown one and
    // when the handler fails.
    std::int64_t HandleHostOperation(std::int64_t request, MCallbackHolder4& arguments);

    // Data that the owners attach to this connection, under keys of their choice.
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
