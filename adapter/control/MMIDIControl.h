#pragma once

#include "adapter/control/MControlSettings.h"
#include "adapter/control/MMIDISetup.h"
#include "adapter/control/MSettingParameter.h"
#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "plugin/MMIDIListener.h"

#include <array>
#include <bitset>
#include <functional>
#include <optional>

class MAudioPlugin;

// A received MIDI message. `number` is the source, as in MController, or for notes the note.
struct MOnMIDIParams {
    MEventProcessor* processor = nullptr;
    int channel = 1; // 1 to 16, or 0 when it is not known
    int number = 0;
};

// Runs the MIDI and note controllers: offers their parameters to hosts, and moves their targets as messages arrive.
class MMIDIControl final : public MEventTarget, public MMIDIListener {
public:
    MMIDIControl(MAudioPlugin& plugin, MControlSettings& settings, const MSettingParameter::Context& context);
    void CreateParameters();
    // Forgets which keys are down. The caller holds the effect lock.
    void Reset() { channelsWithNotes.reset(); }

    void ProcessNote(const MNoteEvent& event) override;
    void ProcessAftertouch(const MMIDITime&, int channel, int note, double pressure) override;
    void ProcessPitchBend(const MMIDITime&, int channel, double bend) override;
    bool ProcessMIDIController(const MMIDITime&, int channel, int controller, double value) override;

    // Called on the audio thread with 1 or -1 when the preset switch asks for the next or the previous preset.
    std::function<void(int steps)> stepPresets = [](int) {};

    MMIDISetup setup;

    // For MIDI learn. Sent on the GUI thread while the editor is open, even if no controller is enabled. Of a flood
    // of messages, only the first ones are reported.
    MEvent<MOnMIDIParams> onMIDIController;
    MEvent<MOnMIDIParams> onMIDINote;
    // While a window learns, messages are only reported: they move no target and load no preset.
    MShared<bool> isLearning = false;

private:
    struct Reports {
        std::array<std::pair<MEvent<MOnMIDIParams>*, MOnMIDIParams>, 32> items;
        std::size_t count = 0;
    };

    struct PlayedNote {
        int channel;
        int note;
    };

    // In these, channels count from 0, as in MIDI messages.
    int GetControllerChannel(int channel) const;
    void ProcessSource(int channel, int source, double value);
    void ApplyMIDIControllers(int channel, int source, double value);
    bool IsPresetSwitch(int channel, int source) const;
    void CheckPresetSwitchTrigger(double value);
    void ApplyNoteControllers(const MNoteEvent& event);
    void ApplyNote(const MNoteController& controller, const MNoteEvent& event);
    std::optional<PlayedNote>& GetLastNote(const MNoteController& controller)
    {
        return lastNotes[&controller - settings.noteControllers.data()];
    }
    void MoveTarget(const MParameterTarget& target, double value);
    void StepPresets(int steps);
    void Report(MEvent<MOnMIDIParams>& event, int channel, int number);
    void SendReports(const MOnNotifyParams&);

    MAudioPlugin& plugin;
    MControlSettings& settings;
    const MSettingParameter::Context context;

    std::bitset<32> channelsWithNotes;
    std::array<double, 17> bends{}; // of each channel, and of notes that belong to none
    // The last note whose pitch each note controller has followed.
    std::array<std::optional<PlayedNote>, MControlSettings::controllerCount> lastNotes;
    Reports reports; // messages that wait to be sent on the GUI thread
    MShared<double> lastSwitchValue = 0; // as of a pedal that is up: some hosts say so before it was ever pressed
};
