#pragma once

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "adapter/MSnapshots.h"

// The plugin as this maker's products have it: eight snapshots of the settings, up-sampling and automatic gain.
class MCorvaneAudioEffectPlugin : public MAudioEffectPluginToAudioPluginAdapter {
public:
    MCorvaneAudioEffectPlugin(const MString& name, std::unique_ptr<MAudioEffectPlugin> effect);
    ~MCorvaneAudioEffectPlugin() override;

    // Saves the current settings as those that new instances start with.
    void SetDefaultSettingsToCurrent();

    // Switches to another snapshot, 0 to 7; despite its name it has nothing to do with the preset library. The current
    // settings are stored in the snapshot that is left.
    void OnChangePreset(int index);
    int GetCurrentSnapshot() const { return snapshots.current; }
    // The snapshot that "A/B" switches to: the one that was left last; without one B, or A while B is current.
    int GetPreviousSnapshot() const;
    // For MMorph. BeginMorph stores the current settings in the current snapshot, and returns all snapshots. Morph runs
    // an edit as ChangeParameters does, and TakeBackMorph undoes these edits in each snapshot that they have changed.
    MSnapshots BeginMorph();
    void Morph(const std::function<void()>& edit);
    void TakeBackMorph();
    // Leaves the blend in the current snapshot only. Others, which were left with it, get back what they held.
    void KeepMorph();
    // Whether the snapshot holds a blend, and nothing was loaded into it since.
    bool HoldsMorph(int index);
    // Gives a snapshot's blend to another one, which is selected in its place. The first gets back what it held.
    void MoveMorph(int from, int to);

    // Sets the up-sampling factor, 1 to 4.
    void UpdateUpsamplingFactor(int factor);

    // A MIDI program change selects a snapshot. The request thread loads it, since the audio thread may not.
    void ProcessProgramChange(const MMIDITime& time, int channel, int program) override;

protected:
    void StoreSetup(const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing) override;
    void ServeRequests() override;

private:
    MSnapshots::Snapshot TakeSnapshot();

    MSnapshots snapshots;
    int morphChangeCount = 0; // the settings change count while the current settings are as a morph has left them
    std::atomic<int> requestedSnapshot = -1; // -1: none
};
