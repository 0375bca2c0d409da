#pragma once

#include "adapter/control/MMIDIControl.h"
#include "adapter/control/MMultiParameterControl.h"
#include "values/MLive.h"

// Moves the plugin's parameters as the host and the editor do: multiparameters, MIDI controllers and note controllers.
// It owns their settings, which the effect lock guards.
class MParameterControl {
public:
    explicit MParameterControl(MAudioPlugin& plugin);
    // Call it before the plugin numbers its parameters.
    void CreateParameters();

    // Documents are saved from a copy and loaded into one, so that sound never waits for them. Swapping can't fail,
    // and moves no target: a document holds their values itself.
    MControlSettings GetSettings() const;
    void Swap(MControlSettings& other) noexcept;
    // Edits the settings in place, so that what hosts automate meanwhile isn't undone. Keep it short: the audio thread
    // waits.
    void Change(const std::function<void(MControlSettings&)>& change);

    // The live records for windows. Changes of automated settings are sent to the host; moving the targets is left to
    // MMultiParameterControl. Each call makes a copy of its own, so keep the handle.
    MLive<MControlSettings> GetLiveSettings();
    MLive<MMultiParameter> GetLiveMultiParameter(int index);
    MLive<MMIDISetup> GetLiveMIDISetup();

    // Moves a multiparameter to another index and shifts those between; controllers and links keep referring to the
    // same indices. This and the following commands notify the host, so call them without locks.
    void ReorderMultiParameters(int from, int to);
    // Stores a preset of the MIDI window, which holds the MIDI and note controllers and nothing else.
    void StoreControllers(const MXMLDocument& document);
    // See MControlSettings::AttachController. It also switches MIDI controllers on.
    int AttachControllerToParameter(const MParameterTarget& target);

    MMultiParameterControl& GetMultiParameter(int index) { return multiParameters[index]; }
    MMIDIControl& GetMIDI() { return midi; }

    // For the audio thread, with the effect lock held. Call PrepareSwitches before a block (true when a switch moves in
    // it, so that it needs short sub-blocks) and AdvanceSwitches before each sub-block.
    bool PrepareSwitches();
    void AdvanceSwitches(int sampleCount);

private:
    template <typename Record, typename Find>
    MLive<Record> MakeLive(Find find);
    void ChangeAndReport(const std::function<void(MControlSettings&)>& change);

    MAudioPlugin& plugin;
    MControlSettings settings;
    MChangeCount changeCount;
    std::vector<MMultiParameterControl> multiParameters;
    MMIDIControl midi;
};
