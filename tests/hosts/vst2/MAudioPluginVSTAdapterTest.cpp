#include "hosts/vst2/MAudioPluginVSTAdapter.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using namespace Vst2;

static int automated = 0;
static bool isBlockRunning = false;

static std::intptr_t Host(AEffect*, std::int32_t opcode, std::int32_t, std::intptr_t, void*, float)
{
    if (opcode == audioMasterAutomate) {
        EXPECT_TRUE(isBlockRunning) << "a host may hang when another thread calls it";
        ++automated;
    }
    return opcode == audioMasterVersion ? 2400 : 0;
}

TEST(MAudioPluginVSTAdapter, TellsOfTheValuesOfAnotherSnapshotDuringABlock)
{
    const MTestUserData user;
    MAudioPluginVSTAdapter plugin(Host);

    VstMidiEvent program{};
    program.type = kVstMidiType;
    program.midiData[0] = 0xC0;
    program.midiData[1] = 3;
    struct {
        VstEvents head;
        VstMidiEvent* event;
    } events{ { 1, 0 }, &program };
    plugin.processEvents(events.head);

    float samples[4][64] = {};
    float* channels[] = { samples[0], samples[1], samples[2], samples[3] };
    for (int tries = 0; automated == 0 && tries < 5000; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        isBlockRunning = true;
        plugin.processReplacing(channels, channels, 64);
        isBlockRunning = false;
    }
    EXPECT_EQ(automated, plugin.getAeffect()->numParams);
}
