#include "engine/ValtrixAudioEffectPluginInterface.h"

#include "engine/ValtrixAudioEffectPlugin.h"

#include <new>

static MPlugin* CreateEffect()
{
    try {
        return new ValtrixAudioEffectPlugin;
    } catch (const std::bad_alloc&) {
        return nullptr;
    }
}

std::int64_t ValtrixAudioEffectPluginInterface(void* effect, std::int64_t operation, MCallbackHolder4* arguments)
{
    MPlugin* plugin = effect ? static_cast<MPlugin*>(effect) : CreateEffect();
    if (!plugin || operation == static_cast<std::int64_t>(MPluginOperation::GetObject))
        return reinterpret_cast<std::int64_t>(plugin);
    return plugin->Dispatch(static_cast<MPluginOperation>(operation), *arguments);
}
