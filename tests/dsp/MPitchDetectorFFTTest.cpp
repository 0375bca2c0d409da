#include "dsp/MPitchDetectorFFT.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

TEST(FFTReader, Overlap)
{
    struct Case {
        double overlap;
        int kept;
    };
    for (const Case& test : { Case{ 0.75, 3072 }, { 1, 4095 }, { -1, 0 } }) {
        MAudioFFTReader reader;
        reader.overlap = test.overlap;
        reader.Prepare();
        EXPECT_EQ(reader.GetKeptSamples(), test.kept);
    }
}

static double Detect(double frequency, std::initializer_list<float> overtones, double stabilityTime = 0)
{
    MPitchDetectorFFT detector;
    detector.stabilityTime = stabilityTime;
    detector.Prepare();
    std::vector<float> sound(44100);
    for (int i = 0; i < 44100; ++i) {
        int number = 0;
        for (const float level : overtones)
            sound[i] += level * static_cast<float>(std::sin(2 * std::numbers::pi * frequency * ++number * i / 44100));
    }
    // Any lengths.
    for (int position = 0; position < 44100; position += 441)
        detector.Feed(sound.data() + position, 441);
    return detector.GetPitch();
}

TEST(PitchDetector, FindsTheFundamental)
{
    EXPECT_EQ(Detect(440, {}), 0) << "silence";
    EXPECT_NEAR(Detect(440, { 1 }), 440, 0.1) << "a pure tone, between two bins";
    EXPECT_NEAR(Detect(110, { 0.3f, 1, 0.5f, 0.7f, 0.2f }), 110, 0.2) << "its octave is louder";
    EXPECT_NEAR(Detect(440, { 1 }, 0.2), 440, 0.1) << "it lasts";
    EXPECT_EQ(Detect(440, { 1 }, 2), 0) << "it doesn't last long enough";
}

TEST(PitchDetector, BearsAnySampleRate)
{
    std::vector<float> sound(16384);
    for (int i = 0; i < 16384; ++i)
        sound[i] = std::sin(0.3f * static_cast<float>(i));
    for (const double rate : { -1.0, 0.0, 1e-9, 99.0, 2e9, std::nan("") }) {
        MPitchDetectorFFT detector;
        detector.SetSampleRate(rate);
        detector.Feed(sound.data(), 16384);
        EXPECT_EQ(detector.GetPitch(), 0) << rate;
    }
}
