/*
 * Splits each MIDI message into channel, number and value, and calls the matching Process method,
 * which passes the event on to the listeners that hear the channel. Notes take a detour through
 * ProcessNotePerform, which keeps the counts in `sounding` and `channelNoteCounts` before
 * ProcessNote tells anyone. Controllers first go to the listeners as they are, and five of them
 * then also act here. The sustain pedal turns note-offs into deferred ones, which ReleasePedal
 * makes good through EndNote.
 */
#include "plugin/MMIDIProcessor.h"

#include "core/MGuard.h"

#include <algorithm>

// Controllers that every instrument knows.
enum Controller { Volume = 7, Pan = 10, SustainPedal = 64, AllNotesOff = 123, MonoMode = 126 };

// Hears shifts the listener's mask by the channel, so a channel must be at least 0 and below the
// mask's width; the 17 channels used here fit into 32 bits.
template <typename Call>
void MMIDIProcessor::ForListenersOf(int channel, Call&& call)
{
    for (MMIDIListener* listener : midiListeners)
        if (listener->Hears(channel))
            call(*listener);
}

bool MMIDIProcessor::ProcessMIDIEvent(int sampleOffset, const MMIDIMessage& message)
{
    return MGuard("MMIDIProcessor::ProcessMIDIEvent", false, [&] {
        const int offset = std::max(sampleOffset - 1, 0);
        // The state holds the position at the start of the block, so the offset is converted and
        // added. At tempo 120 and a sample rate of 48000, an offset of 24000 samples adds one
        // quarter note.
        return DispatchMIDIEvent({ offset, midiState.position + offset * midiState.GetQuartersPerSample() }, message);
    });
}

bool MMIDIProcessor::DispatchMIDIEvent(const MMIDITime& time, const MMIDIMessage& message)
{
    const int channel = message.status & 0x0F;
    const int first = message.data1 & 0x7F;
    const int second = message.data2 & 0x7F;
    const auto portion = [](int value) { return value / 127.0; };

    switch (message.status & 0xF0) {
    case 0x80:
    case 0x90: {
        // A note-on with velocity 0 is a note-off by the MIDI standard, so both kinds of message
        // end up in one path.
        const bool on = (message.status & 0xF0) == 0x90 && second != 0;
        ProcessNotePerform({ time, channel, first, portion(std::max(second - 1, 0)), on });
        return true;
    }
    case 0xA0:
        ProcessAftertouch(time, channel, first, portion(second));
        return true;
    case 0xB0:
        return ProcessMIDIController(time, channel, first, portion(second));
    case 0xC0:
        ProcessProgramChange(time, channel, first);
        // Listeners get the program, but the result tells the caller that the message wasn't
        // handled.
        return false;
    case 0xD0:
        ProcessAftertouch(time, channel, wholeChannel, portion(first));
        return true;
    case 0xE0: {
        // The wheel's middle is no bend at all, though it has one step more below than above.
        const int steps = (second << 7 | first) - 8192;
        // Data bytes 0 and 64 make 8192, hence 0 steps and no bend. The extremes are -8192 and
        // 8191 steps; a divisor for each side makes them exactly -1 and 1.
        ProcessPitchBend(time, channel, steps / (steps < 0 ? 8192.0 : 8191.0));
        return true;
    }
    default:
        return false;
    }
}

void MMIDIProcessor::ProcessNotePerform(const MNoteEvent& event)
{
    // Both numbers index the count arrays below, so anything outside them is dropped before it is
    // counted.
    if (event.channel < 0 || event.channel >= channels || event.note < 0 || event.note >= notes)
        return;

    MGuard("MMIDIProcessor::ProcessNotePerform", [&] {
        Note& note = sounding[event.channel][event.note];
        int& channelCount = channelNoteCounts[event.channel];
        if (event.on) {
            ++note.sounding;
            ++channelCount;
        } else if (note.sounding == 0) {
            return;
        } else if (sustained[event.channel]) {
            // The note keeps its count until the pedal goes up. Listeners still get this note-off,
            // with `sustained` set and a count above 0, and can tell from that that the note goes
            // on.
            ++note.heldByPedal;
        } else {
            --note.sounding;
            --channelCount;
        }

        MNoteEvent counted = event;
        counted.noteCount = note.sounding;
        counted.channelNoteCount = channelCount;
        counted.sustained = sustained[event.channel];
        ProcessNote(counted);
    });
}

void MMIDIProcessor::EndNote(const MMIDITime& time, int channel, int note)
{
    // The caller makes sure that the note sounds, or the counts would fall below 0. Both are
    // lowered before listeners hear of it, so that the event carries what remains.
    const int count = --sounding[channel][note].sounding;
    ProcessNote({ time, channel, note, 0, false, count, --channelNoteCounts[channel], false });
}

void MMIDIProcessor::ReleasePedal(const MMIDITime& time, int channel)
{
    // Each deferred note-off ends one sounding of its note. A note struck, released under the
    // pedal and struck again has 2 soundings and 1 deferral, so one sounding stays. Repeated
    // note-offs can defer more than there are soundings; the inner check skips the surplus.
    for (int note = 0; note < notes; ++note)
        for (int& held = sounding[channel][note].heldByPedal; held > 0; --held)
            if (sounding[channel][note].sounding > 0)
                EndNote(time, channel, note);
}

void MMIDIProcessor::ProcessNote(const MNoteEvent& event)
{
    ForListenersOf(event.channel, [&](MMIDIListener& listener) { listener.ProcessNote(event); });
}

void MMIDIProcessor::ProcessAllNotesOff(const MMIDITime& time)
{
    // Every listener is told, whatever channel it hears, and then each note that still sounds ends
    // with a note-off of its own. Deferred note-offs are dropped first, since a later pedal
    // release would otherwise end notes struck after this.
    MGuard("MMIDIProcessor::ProcessAllNotesOff", [&] {
        for (MMIDIListener* listener : midiListeners)
            listener->ProcessAllNotesOff(time);
        for (int channel = 0; channel < channels; ++channel)
            for (int note = 0; note < notes; ++note) {
                sounding[channel][note].heldByPedal = 0;
                while (sounding[channel][note].sounding > 0)
                    EndNote(time, channel, note);
            }
    });
}

void MMIDIProcessor::ProcessMonoMode(const MMIDITime& time, int channel)
{
    ForListenersOf(channel, [&](MMIDIListener& listener) { listener.ProcessMonoMode(time, channel); });
}

void MMIDIProcessor::ProcessAftertouch(const MMIDITime& time, int channel, int note, double pressure)
{
    ForListenersOf(
        channel, [&](MMIDIListener& listener) { listener.ProcessAftertouch(time, channel, note, pressure); });
}

void MMIDIProcessor::ProcessProgramChange(const MMIDITime& time, int channel, int program)
{
    ForListenersOf(channel, [&](MMIDIListener& listener) { listener.ProcessProgramChange(time, channel, program); });
}

void MMIDIProcessor::ProcessVolume(const MMIDITime& time, int channel, double volume)
{
    // The state is written before the listeners are called, so that they find the new value there.
    // It has one volume for all channels: the last message counts.
    midiState.volume = volume;
    ForListenersOf(channel, [&](MMIDIListener& listener) { listener.ProcessVolume(time, channel, volume); });
}

void MMIDIProcessor::ProcessPan(const MMIDITime& time, int channel, double pan)
{
    midiState.pan = pan;
    ForListenersOf(channel, [&](MMIDIListener& listener) { listener.ProcessPan(time, channel, pan); });
}

void MMIDIProcessor::ProcessPitchBend(const MMIDITime& time, int channel, double bend)
{
    midiState.pitchBend = bend;
    ForListenersOf(channel, [&](MMIDIListener& listener) { listener.ProcessPitchBend(time, channel, bend); });
}

bool MMIDIProcessor::ProcessMIDIController(const MMIDITime& time, int channel, int controller, double value)
{
    if (channel < 0 || channel >= channels)
        return false;

    return MGuard("MMIDIProcessor::ProcessMIDIController", false, [&] {
        // What listeners return is ignored; the result depends only on whether the controller is
        // one of those below.
        ForListenersOf(channel,
            [&](MMIDIListener& listener) { listener.ProcessMIDIController(time, channel, controller, value); });
        switch (controller) {
        case Volume:
            ProcessVolume(time, channel, value);
            return true;
        case Pan:
            ProcessPan(time, channel, value * 2 - 1);
            return true;
        case SustainPedal:
            // The wire value 64 gives 0.504 and means down, 63 gives 0.496 and means up. The flag
            // must change before the release, so that new note-offs are no longer deferred.
            sustained[channel] = value >= 0.5;
            if (!sustained[channel])
                ReleasePedal(time, channel);
            return true;
        case AllNotesOff:
            ProcessAllNotesOff(time);
            return true;
        case MonoMode:
            ProcessMonoMode(time, channel);
            return true;
        default:
            return false;
        }
    });
}
