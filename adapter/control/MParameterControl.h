#pragma once

#include "adapter/control/MMIDIControl.h"
#include "adapter/control/MMultiParameterControl.h"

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

    MMultiParameterControl& GetMultiParameter(int index) { return multiParameters[index]; }
    MMIDIControl& GetMIDI() { return midi; }

    // Audio thread, with the effect lock held. Before a block: true when a switch moves in it, so that it has to be
    // cut into short pieces. Then before each piece.
    bool PrepareSwitches();
    void AdvanceSwitches(int sampleCount);

    // Window thread: a host has changed one of the settings.
    MEvent<MOnNotifyParams> onChanged;

private:
    MAudioPlugin& plugin;
    MControlSettings settings;
    std::vector<MMultiParameterControl> multiParameters;
    MMIDIControl midi;
};
