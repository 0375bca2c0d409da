#include "dsp/follower/MGainShape.h"
#include "dsp/follower/MLevelFollower.h"
#include "tests/support/AllocationCounter.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

namespace {

using Adaptation = MLevelFollower::Adaptation;
using Block = std::vector<float>;

MEnvelope Line(double fromX, double fromY, double toX, double toY)
{
    MEnvelope line;
    line.minX = fromX;
    line.maxX = toX;
    line.minY = std::min(fromY, toY) - 1;
    line.maxY = std::max(fromY, toY) + 1;
    line.AddEndPoints(fromY, toY);
    return line;
}

Block Follow(const MLevelFollower::Settings& settings, Block powers)
{
    MLevelFollower follower;
    follower.SetSettings(settings);
    const float highest = follower.ProcessBlock(powers.data(), static_cast<int>(powers.size()));
    EXPECT_EQ(highest, std::ranges::max(powers));
    return powers;
}

} // namespace

TEST(PowerDetector, HoldsAveragesAndSmooths)
{
    const double halving = 1 / std::log(2.0); // in samples
    struct Case {
        const char* why;
        MPowerDetector::Settings settings;
        Block powers, expected;
    };
    for (Case c : {
             Case{ "nothing is set", {}, { 1, 0, 3 }, { 1, 0, 3 } },
             Case{ "peaks decay", { .decay = halving }, { 1, 0, 0, 2 }, { 1, 0.5, 0.25, 2 } },
             Case{ "a window", { .window = 2 }, { 4, 4, 0, 0 }, { 2, 4, 2, 0 } },
             Case{ "a window decays", { .window = 2, .decay = halving }, { 4, 4, 0, 0 }, { 2, 4, 2, 1 } },
             Case{ "a window below one sample", { .window = 0.1 }, { 4, 0 }, { 4, 0 } },
             Case{ "smoothing", { .window = halving, .isRectangular = false }, { 4, 4, 0 }, { 2, 3, 1.5 } },
         }) {
        MPowerDetector detector;
        for (std::size_t i = 0; i < c.powers.size(); ++i) {
            detector.SetSettings(c.settings, 1); // the same settings disturb nothing
            detector.Process(&c.powers[i], 1);
            EXPECT_NEAR(c.powers[i], c.expected[i], 1e-6) << c.why << " " << i;
        }
    }
}

TEST(LevelFollower, AgreesWithTheFastFormOfTheBands)
{
    for (const bool isAdaptive : { false, true }) {
        Block powers(3000);
        for (int i = 0; i < 2000; ++i)
            powers[i] = static_cast<float>(std::pow(std::sin(0.0005 * i * i) * std::exp(-0.002 * i), 2));
        const Adaptation adaptation = isAdaptive ? Adaptation::QuickWhenLoud : Adaptation::None;
        const Block levels = Follow({ .sampleRate = 48000, .adaptation = adaptation, .threshold = 0 }, powers);

        MEnvelopeFollower fast;
        fast.SetSettings({ .sampleRate = 48000, .isReleaseAdaptive = isAdaptive });
        MEnvelopeFollower::Channel channel;
        fast.Process(channel, powers.data(), 3000);
        for (int i = 0; i < 3000; ++i)
            ASSERT_NEAR(levels[i], powers[i], 1e-4 * powers[i]) << isAdaptive << " " << i;
    }
}

TEST(LevelFollower, ReleasesLoudSoundSlowlyWhenAsked)
{
    // The time constant, from the first step after a steady level.
    const auto measure = [](double level) {
        Block powers(33, static_cast<float>(level * level));
        powers.back() = 0;
        const Block levels = Follow({ .sampleRate = 10000,
                                        .attack = { 0, false },
                                        .release = { 0.011, false },
                                        .adaptation = Adaptation::SlowWhenLoud,
                                        .threshold = 0.2 },
            powers);
        return -1 / std::log(levels.back() / level);
    };
    EXPECT_NEAR(measure(0.1), 10, 0.01);
    EXPECT_NEAR(measure(0.4), 60, 0.01);
    EXPECT_NEAR(measure(1), 110, 0.01);
}

TEST(LevelFollower, ShapesSetTheSpeedByTheDistance)
{
    struct Case {
        const char* why;
        bool isLogarithmic;
        MEnvelope shape;
        double level, target, expected;
    };
    for (const Case& c : {
             Case{ "a flat shape changes nothing", false, MFollowerStep::CreateFlatShape(), 1, 4, 2.5 },
             Case{ "nor in decibels", true, MFollowerStep::CreateFlatShape(), 1, 4, 2 },
             Case{ "half the height, a quarter of the step", false, Line(0, 0, 4, 1), 1, 3, 1.25 },
             Case{ "the same downwards", false, Line(0, 0, 4, 1), 3, 1, 2.75 },
             Case{ "never beyond the target", true, Line(0, 9, 4, 9), 3, 1, 1 },
         }) {
        MFollowerStep step;
        step.SetSettings({ 0, c.isLogarithmic, c.shape });
        EXPECT_NEAR(step.Move(c.level, c.target, 0.5), c.expected, 1e-8) << c.why;
    }
}

TEST(LevelFollower, RisesAgainAfterSilenceAndTakesNoMemory)
{
    MLevelFollower follower;
    follower.SetSettings({ .sampleRate = 1000,
        .detector = { .window = 0.001 },
        .attack = { 0, true, MFollowerStep::CreateFlatShape() },
        .release = { 0, false } });
    float block[] = { 1e6, 0, 4 };
    const long allocations = CountAllocations();
    EXPECT_EQ(follower.ProcessBlock(block, 0), 0);
    follower.ProcessBlock(block, 3);
    EXPECT_EQ(CountAllocations(), allocations);
    EXPECT_GT(block[1], 0);
    EXPECT_NEAR(block[2], 2, 1e-6);
}

TEST(LevelFollower, NeverReleasesFasterThanItsQuickTime)
{
    Block powers(33, 1);
    powers.back() = 0;
    const Block levels = Follow({ .sampleRate = 10000,
                                    .attack = { 0, false },
                                    .release = { 0.1, false },
                                    .adaptation = Adaptation::QuickWhenLoud },
        powers);
    EXPECT_NEAR(-1 / std::log(levels.back()), 10, 0.01);
}

TEST(LevelFollower, ForgetsBadSamplesAndIsResetWithoutMemory)
{
    const MLevelFollower::Settings settings = { .sampleRate = 1000, .detector = { .window = 0.004, .decay = 0.01 } };
    const Block expected = Follow(settings, { 0, 0, 1, 1 });
    MLevelFollower follower;
    follower.SetSettings(settings);
    for (int round = 0; round < 2; ++round) {
        Block block = { NAN, INFINITY, 1, 1 };
        const long allocations = CountAllocations();
        follower.ProcessBlock(block.data(), 4);
        follower.Reset();
        EXPECT_EQ(CountAllocations(), allocations);
        EXPECT_EQ(block, expected);
    }
}

TEST(GainShape, LeadsToTheDrawnLevelInEachDomain)
{
    using enum MGainShape::Domain;
    const MEnvelope half = Line(0, 0, 1, 0.5), whole = Line(0, 0, 1, 1), empty;
    MGainShape shape;
    shape.Prepare(Linear, half, &whole);
    EXPECT_NEAR(shape.ComputeGain(0.25), 0.5, 1e-9);
    EXPECT_NEAR(shape.ComputeSecondGain(0.25), 1, 1e-9);

    shape.Prepare(SquareRoot, half, &empty);
    EXPECT_NEAR(shape.ComputeGain(0.25), 0.25, 1e-9);
    EXPECT_NEAR(shape.ComputeSecondGain(0.25), 0.25, 1e-9);

    shape.Prepare(Logarithmic, Line(-4, -2, 0, 0));
    EXPECT_NEAR(shape.ComputeGain(0.01), 10, 1e-6);
    EXPECT_EQ(shape.ComputeGain(0), 1);
}
