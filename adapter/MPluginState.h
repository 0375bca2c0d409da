#pragma once

#include "adapter/control/MMIDISetup.h"
#include "plugin/MAudioPlugin.h"

// What documents hold beside the settings of the effect.
class MPluginState {
public:
    MPluginState(MAudioPlugin& plugin, MMIDISetup& midiSetup);

    // The way to and from the effect. Only documents of the whole plugin have it, presets don't.
    void StoreSetup(const MXMLDocument& document);
    void StorePresetPosition(const MXMLDocument& document);

    // Samples that parameters stand still for while they move.
    int GetModulationBlockSize() const { return modulationBlockSize; }

private:
    void StoreChannelMode(const MXMLDocument& document);

    MAudioPlugin& plugin;
    MMIDISetup& midiSetup;

    int version = 0x070A00; // of the document that was loaded last
    MShared<int> modulationBlockSize = 32;
    int presetIndex = 0;
    MXMLElement activePreset{ "ActivePreset" }; // kept as it was loaded, so that no document loses it
};
