#include "hosts/effect/ValtrixAudioEffectPluginInterface.h"

#include "core/MGuard.h"
#include "hosts/CreateEffect.h"
#include "hosts/effect/Dispatch.h"

std::int64_t ValtrixAudioEffectPluginInterface(void* effect, std::int64_t operation, MCallbackHolder4* arguments)
{
    // The caller may be another library, which an exception can't reach. A failure returns -1, or 0 (no effect) when
    // one was to be created.
    return MGuard("ValtrixAudioEffectPluginInterface", std::int64_t(effect ? -1 : 0), [&] {
        MAudioEffectPlugin* plugin = effect ? static_cast<MAudioEffectPlugin*>(effect) : CreateEffect().release();
        // Operations without arguments may come without the block for them.
        const MCallbackHolder4 none;
        return Dispatch(*plugin, static_cast<MPluginOperation>(operation), arguments ? *arguments : none);
    });
}
