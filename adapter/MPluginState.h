#pragma once

#include "adapter/control/MMIDISetup.h"
#include "plugin/MAudioPlugin.h"
#include "plugin/MSettingsChange.h"

// The part of a document that isn't the effect's settings.
class MPluginState {
public:
    MPluginState(MAudioPlugin& plugin, MMIDISetup& midiSetup);

    // Stores channel mode, bypass, MIDI set-up and block size. Only documents of the whole plugin have these, presets
    // don't.
    void StoreSetup(const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing);

    // The sub-block size in samples while parameters move: they are updated once for each sub-block.
    int GetModulationBlockSize() const { return modulationBlockSize; }
    void SetModulationBlockSize(int samples) { modulationBlockSize = samples; }

private:
    void StoreChannelMode(const MXMLDocument& document, MProcessingSettings& processing) const;

    MAudioPlugin& plugin;
    MMIDISetup& midiSetup;

    int version = 0x070A00; // of the document that was loaded last
    MShared<int> modulationBlockSize = 32;
};
