/*
 * Creates the adapter for a VST 2 host and hands out the AEffect that belongs to it, or null when
 * the constructor raises an exception and MGuard catches it.
 */
#include "core/MGuard.h"
#include "hosts/vst2/MAudioPluginVSTAdapter.h"
#include "platform/vst2/Entry.h"

Vst2::AEffect* VSTPluginMain(Vst2::audioMasterCallback host)
{
    // Refuse a host that reports no version.
    if (host == nullptr || host(nullptr, Vst2::audioMasterVersion, 0, 0, nullptr, 0) == 0)
        return nullptr;
    Vst2::AEffect* const effect = MGuard("VST Plugin main", static_cast<Vst2::AEffect*>(nullptr),
        [&] { return (new Vst2::MAudioPluginVSTAdapter(host))->getAeffect(); });
    if (effect == nullptr)
        traceHook("Error creating Vst plugin object.");
    return effect;
}
