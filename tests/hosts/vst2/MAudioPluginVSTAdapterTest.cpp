/*
 * Drives the VST2 adapter as hosts do, directly and through its dispatcher, and checks when
 * values, programs and latencies take effect and when the host hears of them. Host is the callback
 * that the adapter calls; it counts what it is told and answers from the static variables below.
 * These are shared by all tests in the file, so a test that relies on one has to set it or put it
 * back.
 */
#include "hosts/vst2/MAudioPluginVSTAdapter.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

#include <chrono>
#include <set>
#include <thread>

using namespace Vst2;

static int automated = 0;
static int changesOfLatency = 0;
// True only while the test is inside processReplacing, which lets Host notice calls that come at
// another time.
static bool isBlockRunning = false;
static int processLevel = 0;

static std::intptr_t Host(AEffect*, std::int32_t opcode, std::int32_t, std::intptr_t, void*, float)
{
    if (opcode == audioMasterAutomate) {
        EXPECT_TRUE(isBlockRunning) << "a host may hang when another thread calls it";
        ++automated;
    }
    changesOfLatency += opcode == audioMasterIOChanged;
    // 2400 stands for VST 2.4. The process level is 0 unless a test sets another.
    return opcode == audioMasterVersion ? 2400 : opcode == audioMasterGetCurrentProcessLevel ? processLevel : 0;
}

static void SendProgram(MAudioPluginVSTAdapter& plugin, std::uint8_t number)
{
    VstMidiEvent program{};
    program.type = kVstMidiType;
    // 0xC0 is a program change on the first MIDI channel.
    program.midiData[0] = 0xC0;
    program.midiData[1] = number;
    // The event pointers follow directly after the head, so this struct is a list with room for
    // one.
    struct {
        VstEvents head;
        VstMidiEvent* event;
    } events{ { 1, 0 }, &program };
    plugin.processEvents(events.head);
}

TEST(MAudioPluginVSTAdapter, TellsOfTheValuesOfAnotherSnapshotDuringABlock)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    // Snapshot 3 has 0.5 here, so this is the one value that differs when the program arrives, and
    // one report is expected.
    plugin.setParameter(1, 0.25f);
    SendProgram(plugin, 3);

    float samples[4][64] = {};
    float* channels[] = { samples[0], samples[1], samples[2], samples[3] };
    // The new values may arrive only after some blocks, so they go on until the report comes.
    // 60,000 tries with at least 1 ms each give up after a minute or more.
    for (int tries = 0; automated == 0 && tries < 60'000; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        isBlockRunning = true;
        plugin.processReplacing(channels, channels, 64);
        isBlockRunning = false;
    }
    EXPECT_EQ(automated, 1) << "the rest is as it was";
}

TEST(MAudioPluginVSTAdapter, TakesNoMemoryForBlocksWithAutomationAndMIDI)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    float samples[64] = {};
    float* channels[] = { samples, samples, samples, samples };
    // Counted from here, as creating the plugin may take memory.
    const long before = CountAllocations();
    plugin.setParameter(1, 0.25f);
    plugin.processReplacing(channels, channels, 64);
    SendProgram(plugin, 3); // last, or the block might report another snapshot's values
    EXPECT_EQ(CountAllocations(), before);
}

TEST(MAudioPluginVSTAdapter, HasTheRightLatencyBeforeTheHostLooksAndTellsOfLaterOnes)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    AEffect* const effect = plugin.getAeffect();
    const auto load = [&](std::string_view state) { plugin.setChunk(state.data(), int(state.size()), false); };
    // Creation and earlier tests may have counted some already.
    changesOfLatency = 0;
    load(R"(<x upsampling="4"/>)");
    // With fourfold upsampling the latency depends on the rate. It has to be in initialDelay once
    // the host has set the rate and switched the plugin on, without audioMasterIOChanged, as the
    // host is only about to read it.
    for (const auto& [rate, latency] : { std::pair(44100.0f, 384), { 96000.0f, 1536 } }) {
        effect->dispatcher(effect, effSetSampleRate, 0, 0, nullptr, rate);
        effect->dispatcher(effect, effMainsChanged, 0, 1, nullptr, 0);
        EXPECT_EQ(effect->initialDelay, latency);
        EXPECT_EQ(changesOfLatency, 0) << "some hosts hang";
    }
    // The latency falls from 1536 to 0 after the host could read it, so this time it has to be
    // told, once.
    load(R"(<x upsampling="1"/>)");
    EXPECT_EQ(changesOfLatency, 1) << "the host has looked already";
    EXPECT_EQ(effect->initialDelay, 0);
}

TEST(MAudioPluginVSTAdapter, WaitsForAProgramWhenTheHostRendersOffline)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    plugin.setParameter(1, 0.25f);
    // 4 is the level for offline rendering. Nothing sleeps between sending and reading below, so
    // the program must have taken effect when processEvents returns. Program 1 has 0.5, and
    // program 0 keeps the 0.25 set above.
    processLevel = 4;
    for (int i = 1; i < 20; ++i) {
        SendProgram(plugin, i % 2);
        EXPECT_EQ(plugin.getParameter(1), i % 2 ? 0.5f : 0.25f);
    }
    processLevel = 0;
}

TEST(MAudioPluginVSTAdapter, LetsNoEarlierProgramOverrideAState)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    constexpr std::string_view state = R"(<x PresetIndex="0"/>)";
    for (int i = 0; i < 20; ++i) {
        // This program may still be waiting when the state arrives. If it took effect after that,
        // parameter 1 would turn from 0.25 to 0.5 during the sleep.
        SendProgram(plugin, 3);
        ASSERT_TRUE(plugin.setChunk(state.data(), state.size(), false));
        plugin.setParameter(1, 0.25f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        EXPECT_EQ(plugin.getParameter(1), 0.25f);
    }
}

TEST(MAudioPluginVSTAdapter, GivesEachParameterANameOfItsOwn)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    const int count = plugin.getAeffect()->numParams;
    std::set<std::string> names;
    for (int index = 0; index < count; ++index) {
        ParameterText name;
        plugin.getParameterName(index, name);
        names.insert(name.units);
    }
    // The set holds equal names once, so a smaller size means that two parameters share a name.
    EXPECT_EQ(std::ssize(names), count);
    for (const char* name : { "Soft saturation", "Equ band 3 - Threshold 3", "M con - Con 12 MaxValue" })
        EXPECT_TRUE(names.contains(name)) << name;
}

TEST(MAudioPluginVSTAdapter, HandsOutARectangleThatHostsCanRead)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);
    AEffect* effect = plugin.getAeffect();
    ERect* rect = nullptr;
    // The rectangle has to be there even when the plugin has no editor, for hosts that read it
    // whatever the answer is. In that case the answer is 0 and the rectangle has no width.
    const bool isGiven = effect->dispatcher(effect, effEditGetRect, 0, 0, &rect, 0);
    ASSERT_TRUE(rect);
    EXPECT_EQ(isGiven, (effect->flags & effFlagsHasEditor) != 0);
    EXPECT_EQ(isGiven, rect->right > 0);
}
