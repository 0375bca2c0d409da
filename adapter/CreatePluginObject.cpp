#include "adapter/CreatePluginObject.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "engine/ValtrixAudioEffectPluginInterface.h"

std::unique_ptr<MAudioPlugin> CreatePluginObject()
{
    return MGuard("CreatePluginObject", std::unique_ptr<MAudioPlugin>(), [] {
        auto plugin = std::make_unique<MCorvaneAudioEffectPlugin>("Valtrix", &ValtrixAudioEffectPluginInterface);
        plugin->defaultEditorSize = { 560, 560 };
        return plugin;
    });
}
