/*
 * Lets the presets of one parameter group read and write the effect, in the direction that the
 * document asks for.
 */
#include "presets/MPresetManagerPluginGroupBase.h"

#include "plugin/MPlugin.h"

MPresetManagerPluginGroupBase::MPresetManagerPluginGroupBase(
    const MString& typeName, MPlugin& effect, int firstParameter)
    : presets({ typeName }, *this)
    , effect(effect)
    , firstParameter(firstParameter)
{
}

bool MPresetManagerPluginGroupBase::StorePreset(const MXMLDocument& preset)
{
    if (preset.IsSaving()) {
        effect.SaveGroup(firstParameter, preset.GetElement());
    } else {
        effect.LoadGroup(firstParameter, preset.GetElement());
        effect.SendParameterChange(-1);
    }
    return true;
}
