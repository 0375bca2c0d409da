#pragma once

#include "presets/MPresetManager.h"

class MPlugin;

// Presets of one group of an effect's parameters. The effect owns it and enters `presets` into the group's record.
// Groups that are alike, such as the bands of one effect, may share a type name and with it their presets.
class MPresetManagerPluginGroupBase final : private MPresetClient {
public:
    MPresetManagerPluginGroupBase(const MString& typeName, MPlugin& effect, int firstParameter);

    MPresetManager presets;

private:
    bool StorePreset(const MXMLDocument& preset) override;

    MPlugin& effect;
    const int firstParameter;
};
