#include "adapter/CreatePluginObject.h"

#include "core/MGuard.h"

std::unique_ptr<MAudioPlugin> CreatePluginObject()
{
    return MGuard("CreatePluginObject", std::unique_ptr<MAudioPlugin>(), [] {
        auto plugin = std::make_unique<MAudioPlugin>();
        plugin->productName = "Valtrix";
        plugin->inputChannelNames = { "In L", "In R", "Sidechain L", "Sidechain R" };
        plugin->outputChannelNames = { "Out L", "Out R" };
        plugin->receivesMIDI = true;
        plugin->usesTransport = false;
        plugin->defaultEditorSize = { 560, 560 };
        return plugin;
    });
}
