/*
 * Computes the response that an equalizer shows, over columns evenly spaced in the logarithm of
 * the frequency, and checks its extremes. The tests pass the bands and a sample rate to
 * SetSettings and then let Compute fill one level in decibels for each column. They are about
 * notches narrower than a column, bands on one channel, and the limit on what a band and its
 * harmonics add up to.
 */
#include "engine/EqualizerResponse.h"
#include "values/descriptions/BandWidth.h"

#include <gtest/gtest.h>

TEST(EqualizerResponse, ANarrowNotchIsDeepWhereverItLiesBetweenTwoFrequencies)
{
    const EqualizerResponse::Frequencies columns{ std::log10(20), 0.005, 600 };
    // The notch lies on a column, then at several places between two. With a Q of 60, a plain
    // second-order notch is down by only about 5 dB half a column from its centre, so sampling at
    // the columns would miss its depth.
    for (const double column : { 100.0, 100.2, 100.5, 100.9 }) {
        std::array<BandPoint, EqualizerSettings::bandCount> bands;
        for (BandPoint& band : bands)
            band.isEnabled = &band == &bands[0];
        bands[0].type = ValtrixProcessorFilters::FilterType::Notch;
        bands[0].frequency = columns.first + column * columns.step;
        bands[0].width = GetWidthFromQ(60);
        EqualizerResponse response;
        response.SetSettings({ .bands = bands }, 48000);
        std::vector<double> decibels(columns.count);
        response.Compute(columns, decibels);
        EXPECT_LT(std::ranges::min(decibels), -60) << column;
    }
}

TEST(EqualizerResponse, ANotchIsOnlyOnItsOwnChannels)
{
    std::array<BandPoint, EqualizerSettings::bandCount> bands;
    bands[0].type = ValtrixProcessorFilters::FilterType::Notch;
    bands[0].harmonics.depth = 1;
    EqualizerResponse response;
    response.channel = 1;
    std::vector<double> decibels(600);
    // The same response object is used three times, so the last round shows that nothing of the
    // notch on the right channel stays behind. On the other channel the level must be exactly 0.
    for (const bool isRight : { false, true, false }) {
        bands[0].isRight = isRight;
        response.SetSettings({ .bands = bands }, 48000);
        response.Compute({ std::log10(20), 0.005, 600 }, decibels);
        EXPECT_EQ(std::ranges::min(decibels) < -60, isRight);
        EXPECT_EQ(std::ranges::min(decibels) == 0, !isRight);
    }
}

TEST(EqualizerResponse, AShelfAndItsHarmonicsAddUpToWhatABandCanHave)
{
    using ValtrixProcessorFilters::FilterType;
    struct Case {
        const char* why;
        FilterType type;
        double gain;
        bool isLinear;
        double semitones, highest;
    };
    // Shelves of a band and its harmonics add up and are held to 24 dB, the most that a single
    // band can have. At 1 dB each, a band and 16 harmonics make 17, which needs no limit. Peaks
    // may go beyond 24.
    for (const Case& c : {
             Case{ "all meet below the lowest", FilterType::LowShelf, 6, false, 12, 24 },
             Case{ "linear ones get narrower, and resonate", FilterType::HighShelf, 6, true, 12, 24 },
             Case{ "cuts", FilterType::HighShelfHO, -6, false, 12, 24 },
             Case{ "bands that overlap", FilterType::BandShelfHO, 6, false, 3, 24 },
             Case{ "less is left alone", FilterType::LowShelf, 1, false, 1, 17 },
             Case{ "peaks are left alone", FilterType::Peak, 6, false, 1, 88.3 },
         }) {
        std::array<BandPoint, EqualizerSettings::bandCount> bands;
        bands[0].type = c.type;
        bands[0].frequency = 2.3;
        bands[0].gain = c.gain;
        bands[0].harmonics.depth = 1;
        bands[0].harmonics.isLinear = c.isLinear;
        bands[0].harmonics.semitones = c.semitones;
        EqualizerResponse response;
        response.SetSettings({ .bands = bands }, 48000);
        std::vector<double> decibels(600);
        response.Compute({ std::log10(20), 0.005, 600 }, decibels);
        const auto [lowest, highest] = std::ranges::minmax(decibels);
        // Takes the larger of boost and cut, so that one expected number serves both signs of the
        // gain.
        EXPECT_NEAR(std::max(highest, -lowest), c.highest, 0.5) << c.why;
    }
}

// Limiting must not set in with a jump. The gain rises in steps of 0.05 dB, and no column may move
// by more than 1 dB between two steps.
TEST(EqualizerResponse, MovesEvenlyWhileTheGainsOfHarmonicsAreLimited)
{
    std::array<BandPoint, EqualizerSettings::bandCount> bands;
    BandPoint& band = bands[0];
    band.type = ValtrixProcessorFilters::FilterType::BandShelfHO;
    band.frequency = 2.13;
    band.harmonics.depth = 1;
    band.harmonics.isLinear = true;
    EqualizerResponse response;
    std::vector<double> last, decibels(100);
    for (band.gain = 3; band.gain <= 24; band.gain += 0.05) {
        response.SetSettings({ .bands = bands }, 48000);
        response.Compute({ 2, 0.02, 100 }, decibels);
        // In the first round there is no earlier curve, so the loop has nothing to compare.
        for (std::size_t i = 0; i < last.size(); ++i)
            ASSERT_NEAR(decibels[i], last[i], 1) << "at a gain of " << band.gain;
        last = decibels;
    }
}
