#include "plugin/MAudioPlugin.h"

#include "tests/plugin/TestPlugin.h"
#include "tests/support/AllocationCounter.h"

#include <gmock/gmock.h>

#include <cmath>
#include <numeric>
#include <random>
#include <thread>

using testing::Each;

TEST(AudioPlugin, ImpulsesComeWhenTheLatencySays)
{
    struct Case {
        double sampleRate;
        int factor;
        bool highQuality;
        int latency;
    };
    for (const Case& test :
        { Case{ 48000, 1, true, 0 }, { 48000, 2, true, 768 }, { 48000, 3, true, 512 }, { 48000, 4, true, 384 },
            { 96000, 2, true, 768 }, { 96000, 3, true, 2048 }, { 96000, 4, true, 1536 }, { 48000, 2, false, 0 } }) {
        TestPlugin plugin;
        plugin.settings.upsamplingFactor = test.factor;
        plugin.settings.highQualityUpsampling = test.highQuality;
        plugin.StoreSampleRate(test.sampleRate);
        plugin.InitProcessing();
        EXPECT_EQ(plugin.GetLatency(), test.latency);

        Sound impulse(2, std::vector<float>(4096));
        impulse[0][100] = impulse[1][100] = 1;
        const Sound output = Render(plugin, impulse, 333);
        const auto peak = std::max_element(output[1].begin(), output[1].end());
        // The filters without latency are no pure delay.
        EXPECT_NEAR(peak - output[1].begin(), 100 + test.latency, test.highQuality ? 0 : 20)
            << test.sampleRate << " * " << test.factor;
        const float sum = std::accumulate(output[0].begin(), output[0].end(), 0.0f);
        EXPECT_NEAR(sum, 1, 1e-3) << "the level has changed";
    }
}

TEST(AudioPlugin, BypassGivesTheSamplesBack)
{
    TestPlugin plugin;
    plugin.innerLatency = 101;
    plugin.settings.upsamplingFactor = 2;
    plugin.InitProcessing();
    const int latency = plugin.GetLatency();
    ASSERT_EQ(latency, 818);

    const Sound input = MakeNoise(2, 20000);
    const Sound output = Render(plugin, input, [&](int position) {
        // Off, on, and off again: nothing old comes back.
        plugin.bypass = position < 5000 || position >= 10000;
        return 1000;
    });
    for (int i = 0; i < 20000; i = i == 4999 ? 10500 : i + 1)
        ASSERT_EQ(output[1][i], i < latency ? 0 : input[1][i - latency]) << i;
}

TEST(AudioPlugin, BypassedStartDoesNotRepeatTheLastPlayback)
{
    TestPlugin plugin;
    plugin.settings.upsamplingFactor = 2;
    plugin.bypass = true;
    plugin.InitProcessing();
    Render(plugin, MakeNoise(2, 5000));
    plugin.InitProcessing();
    EXPECT_THAT(Render(plugin, Sound(2, std::vector<float>(5000)))[0], Each(0));
}

TEST(AudioPlugin, BypassLeavesNoGapAndNoStep)
{
    TestPlugin plugin;
    plugin.settings.upsamplingFactor = 2;
    plugin.effect = [](const float* const* in, float* const* out, int count) {
        for (int channel = 0; channel < 2; ++channel)
            for (int i = 0; i < count; ++i)
                out[channel][i] = 0.5f * in[channel][i];
    };
    plugin.InitProcessing();
    const Sound output = Render(plugin, Sound(2, std::vector<float>(40000, 1.0f)), [&](int position) {
        plugin.bypass = position / 10000 % 2 != 0;
        return 100;
    });
    // A corner of the fade would click beside a bass note.
    for (int i = 5000; i < 40000; ++i)
        ASSERT_NEAR(output[0][i] - output[0][i - 1], output[0][i - 1] - output[0][i - 2], 1e-4) << i;
    EXPECT_NEAR(output[0][9999], 0.5, 1e-3);
    EXPECT_EQ(output[0][10500], 1);
    EXPECT_NEAR(output[0][29999], 0.5, 1e-3);
}

TEST(AudioPlugin, TakesOtherSettingsWithoutAStep)
{
    TestPlugin plugin;
    plugin.InitProcessing();
    const Sound output = Render(plugin, Sound(2, std::vector<float>(20000, 1.0f)), [&](int position) {
        if (position == 5000)
            plugin.settings.upsamplingFactor = 2;
        if (position == 10000)
            plugin.settings.channelMode = MChannelMode::LeftRightInverted;
        if (position == 5000 || position == 10000)
            plugin.InitProcessing();
        return 100;
    });
    EXPECT_EQ(output[1][0], 1) << "what the host starts doesn't fade in";
    for (int i = 1; i < 20000; ++i)
        ASSERT_NEAR(output[1][i], output[1][i - 1], 0.01) << i;
    EXPECT_NEAR(output[1].back(), -1, 1e-3);
}

TEST(AudioPlugin, GivesNumbersWhenUpsamplingOverflows)
{
    for (const bool highQuality : { true, false }) {
        TestPlugin plugin;
        plugin.settings.upsamplingFactor = 4;
        plugin.settings.highQualityUpsampling = highQuality;
        plugin.InitProcessing();
        Sound input(2, std::vector<float>(10000, 0.5f));
        std::fill_n(input[0].begin() + 1000, 100, 3e38f);
        const Sound output = Render(plugin, input, 256);
        for (const float sample : output[0])
            ASSERT_TRUE(std::isfinite(sample));
        EXPECT_NEAR(output[0].back(), 0.5, 1e-3);
    }
}

TEST(AudioPlugin, HostsMayWantTheSoundAdded)
{
    for (const char* what : { "processed", "bypassed", "busy", "matched" }) {
        TestPlugin plugin;
        plugin.bypass = what == std::string("bypassed");
        plugin.settings.autoGain = what == std::string("matched");
        plugin.InitProcessing();
        float in = 1, left = 10, right = 20;
        const float* inputs[maximalChannels] = { &in, &in };
        float* outputs[maximalChannels] = { &left, &right };
        const auto process = [&] { plugin.ProcessAudio(inputs, outputs, 1, false); };
        if (what == std::string("busy")) {
            const MLocker loading(plugin.locks.processing);
            std::thread(process).join();
        } else {
            process();
        }
        const float added = plugin.settings.autoGain || what == std::string("busy") ? 0 : 1;
        EXPECT_EQ(left, 10 + added) << what;
        EXPECT_EQ(right, 20 + added) << what;
    }
}

TEST(AudioPlugin, ChannelModesChooseWhatIsProcessed)
{
    struct Case {
        MChannelMode mode;
        int effectChannels;
        float left, right; // of 1 and 0.5, when the effect removes everything
    };
    for (const Case& test : {
             Case{ MChannelMode::LeftRight, 2, 0, 0 },
             Case{ MChannelMode::Left, 1, 0, 0.5f },
             Case{ MChannelMode::Right, 1, 1, 0 },
             Case{ MChannelMode::Mid, 1, 0.25f, -0.25f },
             Case{ MChannelMode::Side, 1, 0.75f, 0.75f },
             Case{ MChannelMode::MidSide, 2, 0, 0 },
             Case{ MChannelMode::Surround, 2, 0, 0 },
         }) {
        TestPlugin plugin;
        plugin.settings.channelMode = test.mode;
        plugin.effect = [&](const float* const*, float* const* out, int count) {
            for (int channel = 0; channel < plugin.GetChannelLayout().effectChannels; ++channel)
                std::fill_n(out[channel], count, 0.0f);
        };
        plugin.InitProcessing();
        EXPECT_EQ(plugin.GetChannelLayout().effectChannels, test.effectChannels);
        const Sound output = Render(plugin, { { 1 }, { 0.5f } });
        EXPECT_EQ(output[0][0], test.left) << GetChannelModeInfo(test.mode).name;
        EXPECT_EQ(output[1][0], test.right) << GetChannelModeInfo(test.mode).name;
    }
}

TEST(AudioPlugin, AMonoTrackSoundsOnBothSides)
{
    for (const int channels : { 2, 8 })
        for (int mode = 0; mode < channelModeCount; ++mode)
            for (const bool bypass : { false, true })
                for (const int factor : { 1, 2 }) {
                    TestPlugin plugin(channels);
                    plugin.settings.channelMode = static_cast<MChannelMode>(mode);
                    plugin.settings.upsamplingFactor = factor;
                    plugin.bypass = bypass;
                    plugin.SetChannelCounts({ .input = 1, .output = 2 });
                    const Sound output = Render(plugin, Sound(2, std::vector<float>(2000, 1.0f)));
                    for (const std::vector<float>& side : output)
                        EXPECT_NEAR(std::abs(side.back()), 1, 1e-3)
                            << channels << " channels, mode " << mode << ", bypass " << bypass << ", factor " << factor;
                }
}

// Channels that are switched off pass through, late as the rest; the effect gets the others without gaps.
TEST(AudioPlugin, SurroundChannelsCanBeSwitchedOff)
{
    for (const std::vector<int>& wanted : { std::vector<int>{ 0, 1, 4 }, { 5 }, {} }) {
        TestPlugin plugin(8);
        plugin.innerLatency = 2;
        plugin.settings.channelMode = MChannelMode::Surround;
        plugin.settings.surroundChannels = {};
        for (const int position : wanted)
            plugin.settings.surroundChannels[position] = true;
        plugin.settings.surroundChannels[7] = true; // it isn't connected
        std::vector<float> got;
        plugin.effect = [&](const float* const* in, float* const* out, int count) {
            for (int channel = 0; channel < busStride && in[channel] != nullptr; ++channel) {
                got.push_back(in[channel][0]);
                std::fill_n(out[channel], count, 100.0f);
            }
        };
        plugin.SetChannelCounts({ .input = 6, .output = 6 });

        const Sound output
            = Render(plugin, { { 0, 0, 0 }, { 1, 1, 1 }, { 2, 2, 2 }, { 3, 3, 3 }, { 4, 4, 4 }, { 5, 5, 5 } });
        EXPECT_EQ(got, std::vector<float>(wanted.begin(), wanted.end()));
        EXPECT_EQ(plugin.GetChannelLayout().effectChannels, static_cast<int>(wanted.size()));
        for (int position = 0; position < 6; ++position) {
            const bool processed = std::find(wanted.begin(), wanted.end(), position) != wanted.end();
            EXPECT_EQ(output[position][1], processed ? 100 : 0);
            EXPECT_EQ(output[position][2], processed ? 100 : static_cast<float>(position));
        }
    }
}

// An effect that remembers, a parameter that makes it jump, and one that moves and cuts blocks: how the host divides
// the sound must not be heard.
TEST(AudioPlugin, BlockSizesAreNotHeard)
{
    constexpr int length = 30000;
    const Sound input = MakeNoise(2, length);
    const auto render = [&](MChannelMode mode, int factor, const std::function<int()>& nextLength) {
        TestPlugin plugin;
        TestParameter gain(1, false), moving(0);
        plugin.AddAutomationAdapter(gain);
        plugin.AddAutomationAdapter(moving);
        plugin.IndexAutomationAdapters();
        plugin.settings.channelMode = mode;
        plugin.settings.upsamplingFactor = factor;
        plugin.innerLatency = 48;
        plugin.rampSubBlock = 32;
        float memory[2] = {};
        plugin.effect = [&](const float* const* in, float* const* out, int count) {
            for (int channel = 0; channel < plugin.GetChannelLayout().effectChannels; ++channel)
                for (int i = 0; i < count; ++i) {
                    memory[channel] += 0.1f * (in[channel][i] - memory[channel]);
                    out[channel][i] = memory[channel] * static_cast<float>(gain.value);
                }
        };
        plugin.InitProcessing();
        return Render(plugin, input, [&](int position) {
            constexpr int jump = 10000;
            if (position % jump == 0)
                plugin.SetParameter(0, position % 3 / 2.0);
            plugin.SetParameter(1, moving.value < 0.5 ? 1 : 0);
            return std::min(nextLength(), jump - position % jump);
        });
    };
    for (int mode = 0; mode <= static_cast<int>(MChannelMode::Surround); ++mode)
        for (const int factor : { 1, 2 }) {
            std::minstd_rand random;
            const auto any = [&] { return static_cast<int>(random() % 8193); };
            const Sound even = render(static_cast<MChannelMode>(mode), factor, [] { return 512; });
            const Sound uneven = render(static_cast<MChannelMode>(mode), factor, any);
            float difference = 0;
            for (int i = 0; i < length; ++i)
                difference = std::max(
                    { difference, std::abs(even[0][i] - uneven[0][i]), std::abs(even[1][i] - uneven[1][i]) });
            EXPECT_LT(difference, 2e-6) << "mode " << mode << ", factor " << factor;
        }
}

// While settings are loaded, blocks are silent. All others are as they should be.
TEST(AudioPlugin, LoadingSettingsTearsNoBlock)
{
    TestPlugin plugin;
    TestParameter moving;
    plugin.AddAutomationAdapter(moving);
    plugin.IndexAutomationAdapters();
    double first = 1, second = 1; // settings that only make sense together
    plugin.effect = [&](const float* const* in, float* const* out, int count) {
        for (int channel = 0; channel < plugin.GetChannelLayout().effectChannels; ++channel)
            for (int i = 0; i < count; ++i)
                out[channel][i] = static_cast<float>(in[channel][i] * first * second);
    };
    plugin.InitProcessing();

    std::atomic<bool> done = false;
    std::thread loader([&] {
        for (int i = 0; !done; ++i) {
            {
                const MPluginLocker held(plugin.locks);
                plugin.settings.channelMode = static_cast<MChannelMode>(i % 6);
                first = i % 2 == 0 ? 4 : 0.5;
                plugin.InitProcessing();
                second = 1 / first;
            }
            plugin.SetParameter(0, i % 2);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    });

    std::minstd_rand random;
    int soundingBlocks = 0;
    const Sound input = MakeNoise(2, 8192);
    // On a busy machine, the loader may be put aside with the locks in its hands.
    for (int block = 0; block < 1000 || soundingBlocks < 100; ++block) {
        const int count = static_cast<int>(random() % 8193);
        const Sound part{ { input[0].begin(), input[0].begin() + count },
            { input[1].begin(), input[1].begin() + count } };
        const Sound output = Render(plugin, part, std::max(count, 1));
        constexpr int fadeLength = 256; // after every break
        if (count <= fadeLength)
            continue;
        const bool silent = output[0].back() == 0 && output[1].back() == 0;
        soundingBlocks += !silent;
        for (int channel = 0; channel < 2; ++channel)
            for (int i = fadeLength; i < count; ++i)
                ASSERT_NEAR(output[channel][i], silent ? 0 : part[channel][i], 1e-6) << "block " << block;
    }
    done = true;
    loader.join();
}

TEST(AudioPlugin, TheSteadyStateTakesNoMemory)
{
    for (const int factor : { 1, 2 }) {
        TestPlugin plugin(2, 2);
        TestParameter moving;
        plugin.AddAutomationAdapter(moving);
        plugin.IndexAutomationAdapters();
        plugin.settings.upsamplingFactor = factor;
        plugin.settings.autoGain = true;
        plugin.settings.channelMode = MChannelMode::Mid;
        plugin.innerLatency = 100;
        plugin.StoreBlockSize(1024);
        plugin.InitProcessing();

        std::vector<float> buffer(1024);
        float* channels[maximalChannels] = {};
        for (const int slot : { 0, 1, 8, 9 })
            channels[slot] = buffer.data();
        const long before = CountAllocations();
        for (int block = 0; block < 100; ++block) {
            plugin.SetParameter(0, block % 2);
            plugin.bypass = block % 10 == 0;
            plugin.ProcessMIDIEvent(0, { 0x90, 60, 100 });
            plugin.ProcessAudio(channels, channels, 1024 - block, block % 3 != 0);
        }
        EXPECT_EQ(CountAllocations(), before);
    }
}
