#include "engine/ValtrixAudioEffectPluginInterface.h"

#include "core/MGuard.h"
#include "engine/ValtrixAudioEffectPlugin.h"

std::int64_t ValtrixAudioEffectPluginInterface(void* effect, std::int64_t operation, MCallbackHolder4* arguments)
{
    // The caller may be another library, which an exception can't reach. Without an effect, the answer to a failure is
    // that there still is none.
    return MGuard("ValtrixAudioEffectPluginInterface", std::int64_t(effect ? -1 : 0), [&] {
        MPlugin* plugin = effect ? static_cast<MPlugin*>(effect) : new ValtrixAudioEffectPlugin;
        if (operation == static_cast<std::int64_t>(MPluginOperation::GetObject))
            return reinterpret_cast<std::int64_t>(plugin);
        // Operations without arguments may come without the block for them.
        const MCallbackHolder4 none;
        return plugin->Dispatch(static_cast<MPluginOperation>(operation), arguments ? *arguments : none);
    });
}
