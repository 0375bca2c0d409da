#pragma once

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "presets/MPresetDialogs.h"

// Sets the effect's gain so that its output is as loud as its input, measured by the automatic gain while the host
// plays. Without sound it changes nothing. It shows its errors itself; call it without locks.
class MOutputGainMatcher {
public:
    MOutputGainMatcher(MAudioEffectPluginToAudioPluginAdapter& plugin, MPresetDialogs& dialogs);

    // For the present settings: at once while the automatic gain is on, else after four seconds of it.
    void ComputeOptimalOutputGain();
    // For every preset of the library, five seconds each. The automatic gain stays on.
    void ProcessPresets();

private:
    void Measure();
    void ProcessPreset(const MPreset& preset, MProgress& progress);
    void ApplyMeasuredGain();

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    MPresetDialogs& dialogs;
};
