#include "dsp/MEnvelopeFollower.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>
#include <vector>

// The rule itself, sample by sample.
static std::vector<double> FollowPlainly(const std::vector<float>& powers, double attack, double release)
{
    std::vector<double> levels;
    double level = 1e-15;
    for (const float power : powers) {
        const double x = std::sqrt(power) + 1e-15;
        level = x > level ? x + (level - x) * attack : std::pow(x, 1 - release) * std::pow(level, release);
        levels.push_back(level);
    }
    return levels;
}

TEST(MEnvelopeFollower, RisesLinearlyAndFallsByDecibels)
{
    // In samples. With the short one, the level falls a long way in each of them.
    for (const double release : { 480.0, 3.0 }) {
        std::vector<float> powers(3000);
        for (int i = 0; i < 2000; ++i)
            powers[i] = static_cast<float>(std::pow(std::sin(0.0005 * i * i) * std::exp(-0.002 * i), 2));
        const auto expected = FollowPlainly(powers, std::exp(-1 / 48.0), std::exp(-1 / release));

        MEnvelopeFollower follower;
        follower.SetSettings({ 48000, 0.001, release / 48000 });
        MEnvelopeFollower::Channel channel;
        // Blocks of any size give the same.
        for (int start = 0, size = 1; start < 3000; start += size, size = size * 3 % 500)
            follower.Process(channel, powers.data() + start, std::min(size, 3000 - start));
        for (int i = 0; i < 3000; ++i)
            ASSERT_NEAR(powers[i], expected[i], 1e-5 * expected[i] + 1e-14) << release << " " << i;
    }
}

TEST(MEnvelopeFollower, AdaptsItsReleaseToTheLevel)
{
    // Time until the level has fallen by a tenth of its decibels towards silence.
    const auto measure = [](double level) {
        MEnvelopeFollower follower;
        follower.SetSettings({ 48000, 0.002, 0.5, true });
        MEnvelopeFollower::Channel channel;
        std::vector<float> powers(48000, static_cast<float>(level * level));
        follower.Process(channel, powers.data(), 48000);
        std::fill(powers.begin(), powers.end(), static_cast<float>(level * level / 100));
        follower.Process(channel, powers.data(), 48000);
        const auto fallen = std::find_if(powers.begin(), powers.end(), [&](float x) { return x < level * 0.9; });
        return static_cast<double>(fallen - powers.begin()) / 48000;
    };
    EXPECT_LT(measure(1), 0.001);
    EXPECT_GT(measure(0.01), 0.02);
}
