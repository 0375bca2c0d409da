#include "hosts/CreatePluginObject.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "editors/plugin/MCustomEditor.h"
#include "editors/plugin/MEditor.h"
#include "hosts/CreateEffect.h"

std::unique_ptr<MAudioPlugin> CreatePluginObject()
{
    return MGuard("CreatePluginObject", std::unique_ptr<MAudioPlugin>(), [] {
        auto plugin = std::make_unique<MCorvaneAudioEffectPlugin>("Valtrix", CreateEffect());
        plugin->editor.defaultSize = { 560, 560 };
        plugin->editor.factory = [&shown = *plugin] {
            return std::make_unique<MEditor>([&] { return std::make_unique<MCustomEditor>(shown); });
        };
        return plugin;
    });
}
