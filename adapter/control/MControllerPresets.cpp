#include "adapter/control/MControllerPresets.h"

#include "adapter/control/MParameterControl.h"
#include "plugin/MAudioPlugin.h"

MControllerPresets::MControllerPresets(MAudioPlugin& plugin, MParameterControl& control)
    : manager(MPresetKind::Controllers(plugin.productName), *this)
    , plugin(plugin)
    , control(control)
{
}

bool MControllerPresets::StorePreset(const MXMLDocument& preset)
{
    MControlSettings stored = control.GetSettings();
    stored.Store(preset, plugin, MControlSettings::Scope::Controllers);
    if (preset.IsLoading()) {
        control.Change([&](MControlSettings& settings) {
            std::swap(settings.controllers, stored.controllers);
            std::swap(settings.noteControllers, stored.noteControllers);
        });
        plugin.haveValuesChanged = true;
    }
    return true;
}
