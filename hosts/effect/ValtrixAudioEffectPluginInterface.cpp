#include "hosts/effect/ValtrixAudioEffectPluginInterface.h"

#include "core/MGuard.h"
#include "hosts/CreateEffect.h"
#include "hosts/effect/Dispatch.h"

std::int64_t ValtrixAudioEffectPluginInterface(void* effect, std::int64_t operation, MCallbackHolder4* arguments)
{
    // The caller may be another library, which an exception can't reach. Without an effect, the answer to a failure is
    // that there still is none.
    return MGuard("ValtrixAudioEffectPluginInterface", std::int64_t(effect ? -1 : 0), [&] {
        MAudioEffectPlugin* plugin = effect ? static_cast<MAudioEffectPlugin*>(effect) : CreateEffect().release();
        // Operations without arguments may come without the block for them.
        const MCallbackHolder4 none;
        return Dispatch(*plugin, static_cast<MPluginOperation>(operation), arguments ? *arguments : none);
    });
}
