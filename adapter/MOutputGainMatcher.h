#pragma once

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "presets/MPresetDialogs.h"

// Sets the effect's gain so that its output is as loud as its input, measured by the automatic gain while the host
// plays. Without sound it changes nothing. It shows its errors itself; call it without locks.
class MOutputGainMatcher {
public:
    MOutputGainMatcher(MAudioEffectPluginToAudioPluginAdapter& plugin, MPresetDialogs& dialogs);

    // Matches the gain of the current settings: at once if the automatic gain is on, else after measuring for four
    // seconds.
    void ComputeOptimalOutputGain();
    // Asks the user, then matches the gain of every preset of the library, measuring each for five seconds.
    void ProcessPresets();

    // Corrects the effect's gain by what the automatic gain has measured so far; raises when there was no sound. This
    // and the next two are the steps for other measurements, such as that of banks.
    void ApplyMeasuredGain();
    // Runs the body with the automatic gain on, and restores the old setting afterwards, also when the body raises.
    void WithAutoGain(double window, const std::function<void()>& body);
    // Raises when the host or MIDI has loaded settings since GetSettingsChangeCount returned `changeCount`.
    void CheckUndisturbed(int changeCount) const;

private:
    void Measure();
    void ProcessPreset(const MPreset& preset, MProgress& progress);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    MPresetDialogs& dialogs;
};
