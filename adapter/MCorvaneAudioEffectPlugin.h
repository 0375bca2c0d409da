#pragma once

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "adapter/MSnapshots.h"

// The plugin as this maker's products have it: eight snapshots of the settings, up-sampling and automatic gain.
class MCorvaneAudioEffectPlugin : public MAudioEffectPluginToAudioPluginAdapter {
public:
    MCorvaneAudioEffectPlugin(const MString& name, std::unique_ptr<MAudioEffectPlugin> effect);
    ~MCorvaneAudioEffectPlugin() override;

    // New instances start with these settings from now on.
    void SetDefaultSettingsToCurrent();

    // Switches to another snapshot, 0 to 7. What was set until now stays in the one that is left.
    void OnChangePreset(int index);
    int GetCurrentPreset() const { return snapshots.current; }
    // Where "A/B" leads: to the snapshot that was left last; without one to B, and from B to A.
    int GetPreviousPreset() const;
    // Brings the stored form of the current snapshot up to date, and gives all of them.
    MSnapshots StoreCurrentPreset();
    // The present settings go on as another snapshot. The one that is left keeps what it has stored.
    void MoveToPreset(int index);

    // 1 to 4.
    void UpdateUpsamplingFactor(int factor);

    // A program selects a snapshot, as soon as a thread that may load settings gets to it.
    void ProcessProgramChange(const MMIDITime& time, int channel, int program) override;

protected:
    void StoreSetup(const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing) override;
    void ServeRequests() override;

private:
    MSnapshots::Item TakeSnapshot();

    MSnapshots snapshots;
    std::atomic<int> requestedSnapshot = -1; // -1: none
};
