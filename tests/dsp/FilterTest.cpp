/*
 * Compares filter designs with known figures, mostly by reading the response at a single
 * frequency. DelayAt turns that frequency into the value of a one-sample delay, GetResponse
 * evaluates the cascade there, and ToDecibels makes the result comparable. Two tests work
 * differently: one compares coefficients, the other runs sound through a filter whose design
 * changes.
 */
#include "dsp/Filter.h"
#include "dsp/MIIRCascadeDouble.h"

#include <cmath>
#include <gtest/gtest.h>
#include <numbers>

using namespace ValtrixProcessorFilters;

static double ToDecibels(std::complex<double> response)
{
    return 20 * std::log10(std::abs(response));
}

static std::complex<double> DelayAt(double frequency, double sampleRate)
{
    // A delay of one sample turns the phase by the fraction of a cycle that passes in it: at a
    // quarter of the sample rate by -90 degrees.
    return std::polar(1.0, -2 * std::numbers::pi * frequency / sampleRate);
}

TEST(Filter, MovingCoefficientsFollowTheFixedDesign)
{
    for (const SectionType type : { SectionType::Peak, SectionType::LowShelf, SectionType::HighShelf }) {
        const float amplitudes[] = { 0.25f, 1, 3 };
        MBiquadCoefficients moving[3];
        Filter filter;
        filter.Set(type, 0, 3000, 48000, 2);
        filter.ComputeCoefficients(amplitudes, moving, 3);
        for (int i = 0; i < 3; ++i) {
            Filter fixed;
            // The moving design takes amplitudes, the fixed one decibels at 40 per factor of ten:
            // 0.25 is about -24.08 dB, 1 is 0 dB and 3 about 19.08 dB.
            fixed.Set(type, 40 * std::log10(static_cast<double>(amplitudes[i])), 3000, 48000, 2);
            for (const auto coefficient : { &MBiquadCoefficients::b0, &MBiquadCoefficients::b1,
                     &MBiquadCoefficients::b2, &MBiquadCoefficients::a1, &MBiquadCoefficients::a2 })
                EXPECT_NEAR(moving[i].*coefficient, fixed.coefficients.*coefficient, 1e-12) << static_cast<int>(type);
        }
    }
}

TEST(MIIRCascadeDouble, FallsAsSteeplyAsItsSlopeSays)
{
    for (int slope = 0; slope <= 10; ++slope) {
        // Slope 0 falls by 6.02 dB per octave, the others by 12.04 dB times their number, so slope
        // 10 by 120.4 dB.
        const double perOctave = slope == 0 ? 6.02 : 12.04 * slope;
        MIIRCascadeDouble low, high;
        low.DesignLowPass(1000, 384000, slope);
        high.DesignHighPass(1000, 384000, slope);
        EXPECT_NEAR(ToDecibels(low.GetResponse(DelayAt(1000, 384000))), -3.01, 0.05) << slope;
        EXPECT_NEAR(ToDecibels(high.GetResponse(DelayAt(1000, 384000))), -3.01, 0.05) << slope;
        // 8000 Hz is three octaves above the corner, as 125 Hz is three below: slope 2 must be
        // down by 3 * 24.08 = 72.24 dB.
        EXPECT_NEAR(ToDecibels(low.GetResponse(DelayAt(8000, 384000))), -3 * perOctave, 0.3) << slope;
        EXPECT_NEAR(ToDecibels(high.GetResponse(DelayAt(125, 384000))), -3 * perOctave, 0.3) << slope;
    }
}

TEST(MIIRCascadeDouble, WeighsLoudnessAlikeAtEveryRate)
{
    for (const double sampleRate : { 44100.0, 96000.0 }) {
        MIIRCascadeDouble filter;
        filter.DesignLoudnessPrefilter(sampleRate);
        EXPECT_NEAR(ToDecibels(filter.GetResponse(DelayAt(38.05, sampleRate))), -5.98, 0.05);
        EXPECT_NEAR(ToDecibels(filter.GetResponse(DelayAt(997, sampleRate))), 0.7, 0.1);
        EXPECT_NEAR(ToDecibels(filter.GetResponse(DelayAt(12000, sampleRate))), 4.04, 0.1);
    }
}

TEST(MIIRCascadeDouble, GoesOnSoundingWhileItIsRedesigned)
{
    MIIRCascadeDouble filter;
    filter.DesignLowPass(2000, 48000, 2);
    MIIRCascadeDouble::Memory memory{};
    float left[512], right[512];
    std::fill_n(left, 512, 1.0f);
    std::fill_n(right, 512, -0.5f);
    float* const channels[] = { left, right };
    filter.ProcessBlock(memory, channels, channels, 2, 512);
    EXPECT_NEAR(left[511], 1, 1e-4);

    filter.DesignLowPass(2100, 48000, 2);
    float next = 1;
    float* const channel[] = { &next };
    // The memory is kept across the redesign. Were it cleared, a single sample of 1 would come out
    // close to 0, as the low-pass would have to settle again.
    filter.ProcessBlock(memory, channel, channel, 1, 1);
    EXPECT_NEAR(next, 1, 0.02);
    EXPECT_NEAR(right[511], -0.5, 1e-4);
}
