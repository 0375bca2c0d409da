/*
 * Feeds raw MIDI messages to a processor and compares the calls that reach a listener, written
 * down as text. The fixture registers one recorder, Send passes a message on, and Take empties the
 * log, so an expectation sees just the calls since the last Take. Notes and pedals stay in the
 * processor between messages, so the order of the Send calls within a test matters.
 */
#include "plugin/MMIDIProcessor.h"

#include "core/text/MFormat.h"

#include <gmock/gmock.h>

#include <sstream>

// Writes down what it hears.
struct Recorder : MMIDIListener {
    void ProcessNote(const MNoteEvent& event) override
    {
        // Scaled by 127, a velocity appears as 99 where the bare fraction would print as 0.779528.
        log << (event.on ? "on " : "off ") << event.channel << ' ' << event.note << ' ' << event.velocity * 127
            << " of " << event.noteCount << '/' << event.channelNoteCount << (event.sustained ? " held" : "") << ';';
    }
    void ProcessAftertouch(const MMIDITime&, int channel, int note, double pressure) override
    {
        log << "touch " << channel << ' ' << note << ' ' << pressure << ';';
    }
    void ProcessProgramChange(const MMIDITime&, int, int program) override { log << "program " << program << ';'; }
    void ProcessPan(const MMIDITime&, int, double pan) override { log << "pan " << pan << ';'; }
    void ProcessPitchBend(const MMIDITime&, int, double bend) override { log << "bend " << bend << ';'; }
    bool ProcessMIDIController(const MMIDITime& time, int, int controller, double value) override
    {
        log << "controller " << controller << ' ' << value << " at " << time.position << ';';
        return true;
    }
    std::string Take()
    {
        // str() returns a copy, so the text outlives the reset of the log.
        std::string text = log.str();
        log.str({});
        return text;
    }
    std::ostringstream log;
};

struct MIDI : testing::Test {
    struct Processor : MMIDIProcessor { };
    MIDI() { processor.midiListeners.Add(&recorder); }
    std::string Send(int status, int data1, int data2, int offset = 0)
    {
        processor.ProcessMIDIEvent(offset,
            { static_cast<std::uint8_t>(status), static_cast<std::uint8_t>(data1), static_cast<std::uint8_t>(data2) });
        return recorder.Take();
    }
    Processor processor;
    Recorder recorder;
};

TEST_F(MIDI, MessagesBecomeCalls)
{
    EXPECT_EQ(Send(0x90, 60, 100), "on 0 60 99 of 1/1;");
    EXPECT_EQ(Send(0x90, 60, 0), "off 0 60 0 of 0/0;") << "a note on without velocity ends the note";
    EXPECT_EQ(Send(0x80, 60, 64), "") << "it doesn't sound any more";
    // The low four bits of the status are the channel, so 0xD3 is pressure on channel 3. It
    // concerns no single note, and the listener gets 255 in place of one.
    EXPECT_EQ(Send(0xD3, 127, 0), "touch 3 255 1;");
    // The first data byte holds the lower seven bits, the second the upper seven. A second byte of
    // 0x40 gives 64 * 128 = 8192, the centre, and two of 0x7F give 16383, which has to arrive as
    // exactly 1.
    EXPECT_EQ(Send(0xE0, 0, 0), "bend -1;");
    EXPECT_EQ(Send(0xE0, 0, 0x40), "bend 0;");
    EXPECT_EQ(Send(0xE0, 0x7F, 0x7F), "bend 1;");
    EXPECT_EQ(Send(0xC0, 5, 0), "program 5;");
    // This is the MIDI clock, a system message that belongs to no channel.
    EXPECT_EQ(Send(0xF8, 0, 0), "");

    // The block starts at beat 8, and a beat lasts 48000 * 60 / 120 = 24000 samples. The offset of
    // 24001 thus belongs to beat 9.
    processor.midiState.position = 8;
    processor.midiState.sampleRate = 48000;
    EXPECT_EQ(Send(0xB0, 1, 127, 24001), "controller 1 1 at 9;") << "120 beats a minute";
}

TEST_F(MIDI, PedalHoldsTheNotesOfItsChannel)
{
    Send(0x90, 60, 1);
    Send(0xB0, 64, 127);
    Send(0xB1, 64, 127);
    // With the pedal down, the release is reported as held and the note still counts.
    EXPECT_EQ(Send(0x80, 60, 0), "off 0 60 0 of 1/1 held;");
    EXPECT_EQ(Send(0xB1, 64, 0), "controller 64 0 at 0;") << "another channel's pedal";
    // The listener hears of the pedal first and then of the note's real end, with both counts back
    // at 0.
    EXPECT_EQ(Send(0xB0, 64, 0), "controller 64 0 at 0;off 0 60 0 of 0/0;");
}

TEST_F(MIDI, ImpossibleNotesAreIgnored)
{
    // One value in each event is out of range: note 128, channel 17, channel -1 and note -1.
    for (const MNoteEvent& event : { MNoteEvent{ {}, 0, 128, 1, true }, MNoteEvent{ {}, 17, 0, 1, true },
             MNoteEvent{ {}, -1, 0, 1, true }, MNoteEvent{ {}, 0, -1, 1, true } })
        processor.ProcessNotePerform(event);
    // Gives a note that was stored without a call the chance to show up in the log.
    processor.ProcessAllNotesOff({});
    EXPECT_EQ(recorder.Take(), "");
}

TEST_F(MIDI, ListenersHearTheirChannelsWhileTheyAreOn)
{
    bool on = true;
    // The recorder keeps a pointer, so changing the local variable further down is enough to
    // switch it off.
    recorder.enabled = &on;
    // Bit n stands for channel n: 2 is bit 1, which leaves out 0xC0 and lets 0xC1 through.
    recorder.channelMask = 2;
    EXPECT_EQ(Send(0xC0, 1, 0), "");
    EXPECT_EQ(Send(0xC1, 1, 0), "program 1;");
    on = false;
    EXPECT_EQ(Send(0xC1, 1, 0), "");
}
