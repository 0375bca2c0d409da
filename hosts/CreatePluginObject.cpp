#include "hosts/CreatePluginObject.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "hosts/CreateEffect.h"

std::unique_ptr<MAudioPlugin> CreatePluginObject()
{
    return MGuard("CreatePluginObject", std::unique_ptr<MAudioPlugin>(), [] {
        auto plugin = std::make_unique<MCorvaneAudioEffectPlugin>("Valtrix", CreateEffect());
        plugin->editor.defaultSize = { 560, 560 };
        return plugin;
    });
}
