#pragma once

#include "plugin/MNoteEvent.h"

// Receives decoded MIDI messages. Channels count from 0, values reach from 0 to 1 unless said otherwise.
class MMIDIListener {
public:
    static constexpr int wholeChannel = 255; // aftertouch that belongs to no single note

    virtual void ProcessNote(const MNoteEvent&) { }
    virtual void ProcessAllNotesOff(const MMIDITime&) { }
    virtual void ProcessMonoMode(const MMIDITime&, int /*channel*/) { }
    virtual void ProcessAftertouch(const MMIDITime&, int /*channel*/, int /*note*/, double /*pressure*/) { }
    virtual void ProcessProgramChange(const MMIDITime&, int /*channel*/, int /*program*/) { }
    virtual void ProcessVolume(const MMIDITime&, int /*channel*/, double /*volume*/) { }
    virtual void ProcessPan(const MMIDITime&, int /*channel*/, double /*pan, -1 to 1*/) { }
    virtual void ProcessPitchBend(const MMIDITime&, int /*channel*/, double /*bend, -1 to 1*/) { }
    // Returns true when the listener has handled the controller.
    virtual bool ProcessMIDIController(const MMIDITime&, int /*channel*/, int /*controller*/, double /*value*/)
    {
        return false;
    }

    bool Hears(int channel) const { return (enabled == nullptr || *enabled) && (channelMask >> channel & 1) != 0; }

    unsigned channelMask = ~0u; // a bit for each channel
    const bool* enabled = nullptr; // points to an on/off switch; null means always on

protected:
    ~MMIDIListener() = default;
};
