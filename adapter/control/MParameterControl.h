#pragma once

#include "adapter/control/MMIDIControl.h"
#include "adapter/control/MMultiParameterControl.h"
#include "values/MLive.h"

// What moves the plugin's parameters beside the host and the editor: multiparameters, MIDI controllers and note
// controllers. It owns their settings, which the effect lock guards.
class MParameterControl {
public:
    explicit MParameterControl(MAudioPlugin& plugin);
    // Before the plugin numbers its parameters.
    void CreateParameters();

    // Documents are saved from a copy and loaded into one, so that sound never waits for them. Swapping can't fail,
    // and moves no target: a document holds their values itself.
    MControlSettings GetSettings() const;
    void Swap(MControlSettings& other) noexcept;
    // For small edits, which must not undo what hosts automate meanwhile. Sound waits for them.
    void Change(const std::function<void(MControlSettings&)>& change);

    // What windows show and change. The host hears of the settings that it automates; no target is moved, which is
    // MMultiParameterControl's to do. Each call makes a copy of its own, so keep the handle.
    MLive<MControlSettings> GetLiveSettings();
    MLive<MMultiParameter> GetLiveMultiParameter(int index);
    MLive<MMultiParameterLink> GetLiveLink(int multiParameter, int link);
    MLive<MController> GetLiveController(int index);
    MLive<MNoteController> GetLiveNoteController(int index);
    MLive<MMIDISetup> GetLiveMIDISetup();

    // Commands of the editor, which the host hears of in the same way. Call them without locks.
    // The multiparameters between move by one place; controllers and links stay with the numbers.
    void ReorderMultiParameters(int from, int to);
    // The presets of the MIDI window, which hold the MIDI and note controllers and nothing else.
    void StoreControllers(const MXMLDocument& document);
    // See MControlSettings::AttachController. It switches the controllers on.
    int AttachControllerToParameter(const MParameterTarget& target);

    MMultiParameterControl& GetMultiParameter(int index) { return multiParameters[index]; }
    MMIDIControl& GetMIDI() { return midi; }

    // Audio thread, with the effect lock held. Before a block: true when a switch moves in it, so that it has to be
    // cut into short pieces. Then before each piece.
    bool PrepareSwitches();
    void AdvanceSwitches(int sampleCount);

    // Window thread: a host has changed one of the settings.
    MEvent<MOnNotifyParams> onChanged;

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
