#pragma once

#include "core/MList.h"
#include "plugin/MMIDIListener.h"
#include "plugin/MMIDIMessage.h"
#include "plugin/MMIDIState.h"

// Turns MIDI messages into calls, keeps count of the notes that sound, and passes every call on to its listeners.
class MMIDIProcessor : public MMIDIListener {
public:
    // Dispatches one message of the current block. Returns whether it was handled.
    bool ProcessMIDIEvent(int sampleOffset, const MMIDIMessage& message);
    // Counts the note and passes it on. A note-off for a note that isn't sounding is ignored.
    void ProcessNotePerform(const MNoteEvent& event);

    void ProcessNote(const MNoteEvent& event) override;
    void ProcessAllNotesOff(const MMIDITime& time) override;
    void ProcessMonoMode(const MMIDITime& time, int channel) override;
    void ProcessAftertouch(const MMIDITime& time, int channel, int note, double pressure) override;
    void ProcessProgramChange(const MMIDITime& time, int channel, int program) override;
    void ProcessVolume(const MMIDITime& time, int channel, double volume) override;
    void ProcessPan(const MMIDITime& time, int channel, double pan) override;
    void ProcessPitchBend(const MMIDITime& time, int channel, double bend) override;
    bool ProcessMIDIController(const MMIDITime& time, int channel, int controller, double value) override;

    MMIDIState midiState;
    MList<MMIDIListener*> midiListeners; // not owned

protected:
    ~MMIDIProcessor() = default;

private:
    static constexpr int channels = 17; // the sixteen of MIDI, and one for notes that belong to none of them
    static constexpr int notes = 128;

    struct Note {
        int sounding = 0;
        int heldByPedal = 0; // note-offs deferred by the sustain pedal
    };

    template <typename Call>
    void ForListenersOf(int channel, Call&& call);
    void EndNote(const MMIDITime& time, int channel, int note);
    void ReleasePedal(const MMIDITime& time, int channel);
    bool DispatchMIDIEvent(const MMIDITime& time, const MMIDIMessage& message);

    Note sounding[channels][notes];
    int channelNoteCounts[channels] = {};
    bool sustained[channels] = {};
};
