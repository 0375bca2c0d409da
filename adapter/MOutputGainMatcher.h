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

    // The pieces that other measurements are made of.
    // What the automatic gain has found so far. Raises when there was no sound.
    void ApplyMeasuredGain();
    // The automatic gain is on for as long as the body runs, and as it was before on every exit.
    void WithAutoGain(double window, const std::function<void()>& body);
    // Raises when the host or MIDI has loaded settings since the plugin's count of such changes was this one.
    void CheckUndisturbed(int changeCount) const;

private:
    void Measure();
    void ProcessPreset(const MPreset& preset, MProgress& progress);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    MPresetDialogs& dialogs;
};
