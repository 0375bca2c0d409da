#include "dsp/MLoudnessMatcher.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <random>

namespace {

// Hands over the levels of a sound in steps of 5 ms, in decibels.
struct LoudnessMatcher : testing::Test {
    static double ToPower(double decibels) { return std::pow(10, decibels / 10); }

    double Step(double input, double output) // returns the gain at the end
    {
        const MLoudnessMatcher::Powers powers{ ToPower(input), ToPower(output) };
        gains = matcher.Match(powers, powers, 240);
        return gains.last;
    }

    // Returns how much louder the output is than the input at the end.
    double Play(double seconds, double input, double output, double inputChange = 0)
    {
        for (int steps = static_cast<int>(seconds * 200); steps > 0; --steps) {
            Step(input, output);
            input += inputChange / 200;
            output += inputChange / 200;
        }
        return output + 20 * std::log10(gains.last) - input;
    }

    LoudnessMatcher() { matcher.Prepare(48000, 0.4); }
    MLoudnessMatcher matcher;
    MLoudnessMatcher::Gains gains;
};

} // namespace

TEST_F(LoudnessMatcher, NothingGetsMuchLouderThanWhatHasComeIn)
{
    std::mt19937 dice(1);
    const auto roll = [&](int count) { return static_cast<int>(dice() % count); };
    std::deque<double> inputs;
    double input = 0, output = 0;
    for (int step = 0; step < 100000; ++step) {
        if (roll(20) == 0)
            input = -roll(80);
        if (roll(20) == 0)
            output = input + 30 - roll(90);
        if (roll(50) == 0)
            matcher.ExpectChange(240);
        if (roll(200) == 0)
            matcher.Forget();
        inputs.push_back(input);
        if (inputs.size() > 600) // 3 s
            inputs.pop_front();
        const double gain = Step(input, output);
        ASSERT_LT(output + 20 * std::log10(gain), *std::max_element(inputs.begin(), inputs.end()) + 6) << step;
    }
}

TEST_F(LoudnessMatcher, LeavesAloneWhatTheEffectDoes)
{
    std::mt19937 dice(2);
    for (int step = 0; step < 100000; ++step) {
        const double mean = dice() % 3 == 0 ? 0 : ToPower(-static_cast<int>(dice() % 100));
        const double atEnd = mean * (dice() % 5); // a hit may begin with the last 1 ms
        ASSERT_NEAR(matcher.Match({ mean, mean }, { atEnd, atEnd }, 240).last, 1, 1e-9) << step;
    }
}

TEST_F(LoudnessMatcher, AClickInTheInputAllowsNoBlast)
{
    Play(3, -40, -40);
    matcher.Match({ 1, 1 }, { ToPower(-6), ToPower(-6) }, 12); // as loud as -13 dB for 5 ms
    Play(1, -40, -40);
    const MLoudnessMatcher::Powers turnedUp{ ToPower(-40), 1 };
    EXPECT_LT(20 * std::log10(matcher.Match(turnedUp, turnedUp, 2).last), -13 + 6);
}

TEST_F(LoudnessMatcher, WhatUpsamplingLetsSoundEarlyTakesNoAttack)
{
    Play(4, -70, -70);
    matcher.Match({ ToPower(-70), ToPower(-45) }, { ToPower(-70), ToPower(-38) }, 240);
    EXPECT_NEAR(Play(0.005, -10, -10), 0, 0.1);
    EXPECT_NEAR(gains.first, 1, 0.01);
}

TEST_F(LoudnessMatcher, StaysWhereOnlyTheFiltersSoundOn)
{
    for (const double pause : { -200, -93 }) { // silent, or with the dither of 16 bits
        matcher.Prepare(48000, 0.4);
        Play(4, -20, -26);
        Play(0.5, pause, -50);
        EXPECT_NEAR(Play(0.02, -50, -56), 0, 0.1) << "a chord would fade in after " << pause;
        Play(0.5, pause, -80);
        Play(4, pause, pause);
        EXPECT_NEAR(Play(0.005, -60, -66), 0, 0.1) << pause;
    }
}

TEST_F(LoudnessMatcher, MeasuresWhileTheGainIsHeldDown)
{
    Play(1, -20, -26);
    EXPECT_NEAR(matcher.GetMeasuredGain(), 2, 0.01);
    Play(0.2, -200, -60);
    EXPECT_NEAR(matcher.GetMeasuredGain(), 2, 0.01) << "the song has ended, but not its last block";
}

TEST_F(LoudnessMatcher, IsNotHeldDownByARaisedKick)
{
    for (const double output : { -20, -26 }) { // the snare as it is, or a voice that is cut
        matcher.Prepare(48000, 0.4);
        Play(4, -20, -2);
        EXPECT_NEAR(Play(0.5, -20, output), 0, 0.1) << output;
    }
}

TEST_F(LoudnessMatcher, GlidesWithinASound)
{
    const auto swell = [&](double input, double output, double change, double last) {
        for (int step = 0; step < 100; ++step) {
            const double before = gains.last;
            Play(0.005, input, std::min(output + step * change, last));
            ASSERT_EQ(gains.first, before) << "a jump would click";
            ASSERT_GT(gains.last, 0.35 * before);
            ASSERT_LT(gains.last, 1.2 * before);
        }
    };
    Play(4, -20, -40);
    swell(-20, -40, 3, -10); // a knob is turned up
    matcher.ExpectChange(240);
    Play(4, -20, -40);
    swell(-200, -200, 0, -200); // a pause that is silent
    EXPECT_NEAR(gains.last, 10, 0.1) << "the next note would begin too soft";
}

// What gets softer by other settings looks like a pause over a hum, in which the gain would stand.
TEST_F(LoudnessMatcher, FollowsOtherSettings)
{
    struct Case {
        const char* why;
        double input, output; // before
        double change; // decibels in a second
        double pause; // seconds over a hum of -60 dB
        double newInput;
    };
    for (const Case& c : {
             Case{ "a steady sound", -20, -20, 0, 0, -20 },
             { "a soft part", -40, -40, 0, 0, -40 },
             { "a note that dies", -20, -20, -12, 0, -32 },
             { "softer music after a pause", -20, -20, 0, 0.3, -50 },
         }) {
        matcher.Prepare(48000, 0.4);
        Play(3, -10, -10);
        Play(1, c.input, c.output, c.change);
        Play(c.pause, -60, -90);
        matcher.ExpectChange(240);
        Play(c.pause, -60, -110);
        EXPECT_NEAR(Play(0.6, c.newInput, c.newInput - 20, c.change), 0, 1) << c.why;
    }
}
