#include "tests/plugin/TestPlugin.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

static float GetLevel(const std::vector<float>& sound, int from, int count)
{
    double power = 0;
    for (int i = from; i < from + count; ++i)
        power += sound[i] * sound[i];
    return static_cast<float>(std::sqrt(power / count));
}

// A quarter of the level comes out of the effect: after two seconds of caution the output is as loud as the input.
TEST(AutoGain, OutputGetsTheLoudnessOfTheInput)
{
    TestPlugin plugin;
    plugin.settings.autoGain = true;
    plugin.effect = [](const float* const* in, float* const* out, int count) {
        for (int channel = 0; channel < 2; ++channel)
            for (int i = 0; i < count; ++i)
                out[channel][i] = in[channel][i] / 4;
    };
    plugin.InitProcessing();

    Sound input = MakeNoise(2, 4 * 44100);
    input[0][44100] = std::numeric_limits<float>::quiet_NaN(); // must not stick
    input[1][44101] = std::numeric_limits<float>::infinity();
    const Sound output = Render(plugin, input);
    const float level = GetLevel(input[0], 0, 10000);
    EXPECT_LT(GetLevel(output[0], 0, 100), level / 8) << "it fades in";
    EXPECT_NEAR(GetLevel(output[0], 70000, 10000), level / 4, level / 100);
    EXPECT_NEAR(GetLevel(output[0], 3 * 44100, 10000), level, level / 50);
}

TEST(AutoGain, SilenceIsNotRaised)
{
    MAGCProcessor processor;
    processor.Prepare(1000, 1, 0, 100);
    std::vector<float> loud(100, 0.5f), soft(100, 1e-7f);
    const float* in = loud.data();
    float* out = soft.data();
    for (int i = 0; i < 50; ++i) {
        std::fill(soft.begin(), soft.end(), 1e-7f);
        processor.ProcessInput(&in, 100);
        processor.ProcessOutput(&out, 100);
    }
    EXPECT_FLOAT_EQ(soft[99], 1e-7f);
}

namespace {

// Plays blocks of a tone of 375 Hz through an effect that only multiplies it.
struct AutoGainOfATone : testing::Test {
    float Play(int blocks, float factor, int length = 256) // returns the last block's peak
    {
        std::vector<float> sound(length);
        while (blocks-- > 0) {
            for (int i = 0; i < length; ++i)
                sound[i] = level * std::sin(static_cast<float>(i % 128) * 0.0490873852f);
            float* channel = sound.data();
            processor.ProcessInput(&channel, length);
            for (float& sample : sound)
                sample *= factor;
            processor.ProcessOutput(&channel, length);
        }
        return *std::max_element(sound.begin(), sound.end());
    }

    AutoGainOfATone() { processor.Prepare(48000, 1, 0, 4096); }
    MAGCProcessor processor;
    float level = 0.1f;
};

} // namespace

TEST_F(AutoGainOfATone, FadesInWithoutTakingTheFirstBeat)
{
    std::vector<float> beat(4096, 0.5f);
    float* channel = beat.data();
    processor.ProcessInput(&channel, 4096);
    processor.ProcessOutput(&channel, 4096);
    EXPECT_LT(beat[0], 0.01);
    for (int i = 240; i < 4096; ++i)
        ASSERT_FLOAT_EQ(beat[i], 0.5f) << i;
}

TEST_F(AutoGainOfATone, GlidesPastTheFirstTwoSeconds)
{
    float last = Play(370, 0.25f);
    EXPECT_NEAR(last, 0.025, 0.0001);
    for (int block = 370; block < 600; ++block) {
        const float next = Play(1, 0.25f);
        ASSERT_LT(next, 1.04f * last) << block;
        last = next;
    }
    EXPECT_NEAR(last, 0.1, 0.001);
}

TEST_F(AutoGainOfATone, StaysWhileAPartIsHeard)
{
    EXPECT_NEAR(Play(800, 0.5f), 0.1, 0.001);
    for (int block = 0; block < 400; ++block) {
        processor.Hold();
        ASSERT_NEAR(Play(1, 0.01f), 0.002, 0.0001);
    }
    EXPECT_NEAR(Play(4, 0.01f), 0.002, 0.0001) << "the whole sound fades in";
    EXPECT_NEAR(Play(1, 0.5f), 0.1, 0.001);
}

TEST_F(AutoGainOfATone, FollowsWhatWasEditedWhileAPartWasHeard)
{
    Play(800, 1);
    processor.Hold();
    Play(12, 8);
    EXPECT_LT(Play(8, 8), 0.13);
}

TEST_F(AutoGainOfATone, FollowsSettingsThatChangeInLongBlocks)
{
    Play(30, 1, 8192);
    processor.ExpectChange();
    Play(1, 1, 8192);
    EXPECT_NEAR(Play(6, 0.05f, 8192), 0.1, 0.01);
}

TEST_F(AutoGainOfATone, FollowsOtherSettingsAsSoonAsTheyAreHeard)
{
    Play(800, 1);
    processor.Forget();
    Play(7, 1);
    EXPECT_LT(Play(4, 8), 0.13);
}

// A chorus with a bass that the filters raise by 12 dB, and a verse without it.
TEST_F(AutoGainOfATone, SoftMusicIsNoPause)
{
    EXPECT_NEAR(Play(800, 4), 0.1, 0.001);
    level = 0.002f;
    EXPECT_NEAR(Play(100, 1), 0.002, 0.0001);
}

TEST_F(AutoGainOfATone, SoftSoundAfterSilenceIsNoPause)
{
    EXPECT_NEAR(Play(800, 0.1f), 0.1, 0.001);
    level = 0;
    Play(200, 0.1f);
    level = 0.02f;
    EXPECT_NEAR(Play(100, 0.1f), 0.02, 0.002);
}

TEST_F(AutoGainOfATone, PausesEndWhileSettingsMove)
{
    EXPECT_NEAR(Play(800, 0.1f), 0.1, 0.001);
    level = 0.0005f;
    Play(200, 0.1f);
    level = 0.1f;
    float peak = 0;
    for (int block = 0; block < 200; ++block) {
        processor.ExpectChange(); // as with automation
        peak = Play(1, 0.02f);
    }
    EXPECT_NEAR(peak, 0.1, 0.01);
}

TEST_F(AutoGainOfATone, SoundThatWasTakenOutDoesNotRaiseTheNextAfterAPause)
{
    EXPECT_NEAR(Play(800, 0.02f), 0.1, 0.001);
    level = 0.001f;
    Play(200, 0.02f);
    level = 0.1f;
    EXPECT_LT(Play(2, 1), 0.13);
}

// Notes over a hum that the filters take out, so that only hiss is left in the pauses.
TEST(AutoGain, PausesKeepTheGainOfTheSoundBefore)
{
    constexpr int block = 256, note = 600 * block;
    for (const float hum : { 0.01f, 0.1f })
        for (const int pause : { 100 * block, 2000 * block }) {
            MAGCProcessor processor;
            processor.Prepare(48000, 1, 0, block);
            for (int start = 0; start < note + pause + 10 * block; start += block) {
                const bool sounds = start < note || start >= note + pause;
                std::vector<float> input(block), output(block);
                for (int i = 0; i < block; ++i) {
                    const float position = static_cast<float>((start + i) % 48000);
                    output[i] = (sounds ? 0.1f : 0.0001f) * std::sin(position * 0.052359878f); // 400 Hz
                    input[i] = output[i] + hum * std::sin(position * 0.006544985f); // 50 Hz
                }
                const float* in = input.data();
                float* out = output.data();
                processor.ProcessInput(&in, block);
                processor.ProcessOutput(&out, block);
                const float peak = *std::max_element(output.begin(), output.end());
                if (start > note / 2) {
                    ASSERT_LT(peak, sounds ? 0.15 : 0.00015) << hum << " " << pause << " " << start / block;
                }
            }
        }
}

// A low-pass lets nothing of a sound's first samples through, so a gain that is found in them is far too high; and it
// takes more from the noise of a pause than from the sound.
TEST(AutoGain, SoundAfterAPauseBeginsAsLoudAsItGoesOn)
{
    constexpr int block = 256, tone = 600 * block, pause = 200 * block;
    const std::vector<float> noise = MakeNoise(1, 2 * tone)[0];
    for (const float level : { 0.0f, 0.0003f })
        for (const int late : { 2, 20, 200 }) {
            MAGCProcessor processor;
            processor.Prepare(48000, 1, 0, block);
            float passed = 0, before = 0, after = 0;
            for (int start = 0; start < 2 * tone; start += block) {
                std::vector<float> sound(block);
                for (int i = 0; i < block; ++i) {
                    const int position = start + i;
                    const bool sounds = position < tone || position >= tone + pause - late;
                    sound[i] = level * noise[position] + (sounds ? 0.1f * std::sin(0.05f * position) : 0);
                }
                float* channel = sound.data();
                processor.ProcessInput(&channel, block);
                for (float& sample : sound)
                    sample = passed += 0.02f * (sample - passed);
                processor.ProcessOutput(&channel, block);
                float& peak = start < tone ? before : after;
                if (start > tone / 2)
                    for (const float sample : sound)
                        peak = std::max(peak, std::abs(sample));
            }
            EXPECT_LT(after, 2 * before) << level << " " << late;
        }
}

// The gain that a bass needs goes up and down until its first wave is through the filters.
TEST(AutoGain, BassNotesBeginWithoutATick)
{
    constexpr int block = 256, note = 100 * block + 37; // each begins elsewhere in a block
    MAGCProcessor processor;
    processor.Prepare(48000, 1, 0, block);
    float bass = 0, before = 0, last = 0;
    for (int start = 0; start < 40 * note; start += block) {
        std::vector<float> sound(block);
        for (int i = 0; i < block; ++i) {
            const auto position = static_cast<float>((start + i) % note);
            sound[i] = std::sin(position * 0.0065f) * (1 - std::exp(position / -200)) * std::exp(position / -2000);
        }
        float* channel = sound.data();
        processor.ProcessInput(&channel, block);
        for (float& sample : sound) {
            bass += 0.02f * (sample - bass);
            sample -= 0.7f * bass;
        }
        processor.ProcessOutput(&channel, block);
        for (const float sample : sound) {
            if (start > 6 * note) {
                ASSERT_LT(std::abs(sample - 2 * last + before), 0.004) << start;
            }
            before = std::exchange(last, sample);
        }
    }
}

// The filters of up-sampling ring before a hit, which lowers the gain just before its attack.
TEST(AutoGain, HitAfterSilenceKeepsItsAttack)
{
    constexpr int block = 240;
    MAGCProcessor processor;
    processor.Prepare(48000, 1, 0, block);
    float attack = 0;
    for (int index = 0; index < 42; ++index) {
        std::vector<float> input(block, index == 41 ? 0.5f : 0), output = input;
        if (index == 40)
            output.back() = 0.05f;
        const float* in = input.data();
        float* out = output.data();
        processor.ProcessInput(&in, block);
        processor.ProcessOutput(&out, block);
        attack = output[0];
    }
    EXPECT_GT(attack, 0.4);
}
