#pragma once

#include "adapter/control/MControlSettings.h"
#include "adapter/control/MMIDISetup.h"
#include "adapter/control/MSettingParameter.h"
#include "plugin/MMIDIListener.h"

#include <array>
#include <bitset>

class MAudioPlugin;

// What MIDI has sent: for controllers the source as MController counts it, for notes the note.
struct MOnMIDIParams {
    MEventProcessor* processor = nullptr;
    int channel = 1; // 1 to 16
    int number = 0;
};

// The MIDI and note controllers at work: it gives hosts their parameters, and moves their targets as messages come.
class MMIDIControl final : public MEventTarget, public MMIDIListener {
public:
    MMIDIControl(MAudioPlugin& plugin, MControlSettings& settings, const MSettingParameter::Context& context);
    void CreateParameters();
    // With the effect lock held: no key is down.
    void Reset() { channelsWithNotes.reset(); }

    void ProcessNote(const MNoteEvent& event) override;
    void ProcessAftertouch(const MMIDITime&, int channel, int note, double pressure) override;
    void ProcessPitchBend(const MMIDITime&, int channel, double bend) override;
    bool ProcessMIDIController(const MMIDITime&, int channel, int controller, double value) override;

    // By how many presets the preset switch wants to step since the last call.
    int TakePresetSteps() { return presetSteps.exchange(0); }

    MMIDISetup setup;

    // For windows that learn what to listen to. Sent on the window thread while the editor is open, whatever is
    // enabled. Of a flood of messages, only the first ones are.
    MEvent<MOnMIDIParams> onMIDIController;
    MEvent<MOnMIDIParams> onMIDINote;

private:
    struct Reports {
        std::array<std::pair<MEvent<MOnMIDIParams>*, MOnMIDIParams>, 32> items;
        std::size_t count = 0;
    };

    // Channels count from 0 here, as they come.
    void ProcessSource(int channel, int source, double value);
    void ApplyMIDIControllers(int channel, int source, double value);
    bool IsPresetSwitch(int channel, int source) const;
    void CheckPresetSwitchTrigger(double value);
    void ApplyNoteControllers(const MNoteEvent& event);
    void ApplyNote(const MNoteController& controller, const MNoteEvent& event);
    void Report(MEvent<MOnMIDIParams>& event, int channel, int number);
    void SendReports(const MOnNotifyParams&);

    MAudioPlugin& plugin;
    MControlSettings& settings;
    const MSettingParameter::Context context;

    std::bitset<32> channelsWithNotes;
    int lastNote = 0; // that a controller has followed
    Reports reports; // that wait for the window thread
    MShared<double> lastSwitchValue = 0.5;
    std::atomic<int> presetSteps = 0;
};
