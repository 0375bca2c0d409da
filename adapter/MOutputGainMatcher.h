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

    // The steps for other measurements, such as that of banks. ApplyMeasuredGain corrects the effect's gain by what the
    // automatic gain has measured so far; it raises when there was no sound.
    void ApplyMeasuredGain();
    // Runs the body with the automatic gain on, and restores the old setting afterwards, also when the body raises.
    void WithAutoGain(double window, const std::function<void()>& body);
    // Runs a body that loads or changes settings to measure them. Unless it returns true, those from before come back,
    // also when it raises; but settings that the host or MIDI has loaded meanwhile stay.
    void WithOtherSettings(const std::function<bool()>& body);
    // Inside WithOtherSettings: raises when the host or MIDI has loaded settings.
    void CheckUndisturbed() const;

private:
    void Measure();
    void ProcessPreset(const MPreset& preset, MProgress& progress);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    MPresetDialogs& dialogs;
};
