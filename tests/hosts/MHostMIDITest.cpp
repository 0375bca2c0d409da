/*
 * Checks that MIDI sent while another thread holds the plugin's locks doesn't block, waits in
 * MHostMIDI in its order, and reaches the plugin with a later Send or Deliver. The recorder puts
 * notes and program numbers into one list, so their mutual order shows.
 */
#include "hosts/MHostMIDI.h"

#include <gmock/gmock.h>

#include <future>

namespace {

struct Recorder : MAudioPlugin {
    void ProcessNote(const MNoteEvent& event) override { heard.push_back(event.note); }
    void ProcessProgramChange(const MMIDITime&, int, int program) override { heard.push_back(program); }

    std::vector<int> heard;
};

struct MHostMIDITest : testing::Test {
    // The audio thread must not have to wait.
    void SendWhilePreparing(std::vector<MHostMIDI::Event> events)
    {
        const MPluginLocker preparing(plugin.locks);
        // get() joins the thread while the locks are still held, so a Send that waited for them
        // would hang the test.
        std::async(std::launch::async, [&] {
            for (const MHostMIDI::Event& event : events)
                midi.Send(event);
        }).get();
    }

    Recorder plugin;
    MHostMIDI midi{ plugin };
    const MHostMIDI::Message program{ 0, { 0xC0, 3, 0 } }, note{ 0, { 0x90, 60, 100 } };
};

} // namespace

TEST_F(MHostMIDITest, KeepsItsOrderWhileItWaits)
{
    // Controller 129 at 0.75 arrives as a pitch bend of 0.5, which is 2 * 0.75 - 1.
    SendWhilePreparing({ note, program, MHostMIDI::Controller{ 129, 0.75 } });
    EXPECT_THAT(plugin.heard, testing::IsEmpty());
    midi.Send(MHostMIDI::Controller{ 7, 0.25 });
    EXPECT_THAT(plugin.heard, testing::ElementsAre(60, 3));
    EXPECT_EQ(plugin.midiState.pitchBend, 0.5);
    EXPECT_EQ(plugin.midiState.volume, 0.25);
}

TEST_F(MHostMIDITest, LetsNoProgramOverrideALaterState)
{
    SendWhilePreparing({ note, program });
    // Drops the waiting program 3 but keeps the note before it.
    midi.Outdate();
    midi.Deliver();
    EXPECT_THAT(plugin.heard, testing::ElementsAre(60));
}
