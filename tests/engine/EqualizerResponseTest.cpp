#include "engine/EqualizerResponse.h"
#include "values/descriptions/BandWidth.h"

#include <gtest/gtest.h>

TEST(EqualizerResponse, ANarrowNotchIsDeepWhereverItLiesBetweenTwoFrequencies)
{
    const EqualizerResponse::Frequencies columns{ std::log10(20), 0.005, 600 };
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
    for (const bool isRight : { false, true, false }) {
        bands[0].isRight = isRight;
        response.SetSettings({ .bands = bands }, 48000);
        response.Compute({ std::log10(20), 0.005, 600 }, decibels);
        EXPECT_EQ(std::ranges::min(decibels) < -60, isRight);
        EXPECT_EQ(std::ranges::min(decibels) == 0, !isRight);
    }
}
