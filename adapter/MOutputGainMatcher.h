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
    // For every preset of the library, five seconds each, after a question.
    void ProcessPresets();

private:
    // The automatic gain is on for as long as the body runs, and as it was before on every exit.
    void WithAutoGain(double window, const std::function<void()>& body);
    void Measure();
    void ProcessPreset(const MPreset& preset, MProgress& progress);
    void ApplyMeasuredGain();

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    MPresetDialogs& dialogs;
};
