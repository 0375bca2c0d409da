#include "tests/plugin/TestPlugin.h"

#include <gmock/gmock.h>

#include <cmath>
#include <limits>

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
