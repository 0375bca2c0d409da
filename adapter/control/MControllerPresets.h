#pragma once

#include "presets/MPresetManager.h"

class MAudioPlugin;
class MParameterControl;

// Presets that hold a plugin's MIDI and note controllers and nothing else.
class MControllerPresets final : private MPresetClient {
public:
    MControllerPresets(MAudioPlugin& plugin, MParameterControl& control);

    MPresetManager manager;

private:
    bool StorePreset(const MXMLDocument& preset) override;

    MAudioPlugin& plugin;
    MParameterControl& control;
};
