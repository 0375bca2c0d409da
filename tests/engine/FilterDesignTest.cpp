/*
 * Designs filters of the various kinds and checks their frequency response and their stability. A
 * design is a chain of second-order sections, and its response is read in decibels at chosen
 * frequencies or its coefficients are examined directly. Filters and the detectors that listen for
 * them are designed from the same description of a band. A design may also change its gain
 * afterwards without being made again.
 */
#include "engine/FilterDesign.h"

#include "values/descriptions/BandWidth.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace ValtrixProcessorFilters;

namespace {

// Listed by hand, so a new kind is covered by the stability test only once it is added here.
constexpr FilterKind allKinds[] = { FilterKind::Peak, FilterKind::BandShelfA, FilterKind::BandShelfB,
    FilterKind::LowShelf, FilterKind::HighShelf, FilterKind::LowSlope, FilterKind::HighSlope, FilterKind::LowPass,
    FilterKind::HighPass, FilterKind::BandPass, FilterKind::ResonantLowShelf, FilterKind::ResonantHighShelf,
    FilterKind::ResonantLowPass, FilterKind::ResonantHighPass, FilterKind::ResonantBandPass, FilterKind::ResonantNotch,
    FilterKind::ResonantAllPass };

// Hands over the bandwidth twice, as q and as the width derived from it, so the two always agree.
BandShape MakeBand(double frequency, double sampleRate, double q, double order)
{
    return { frequency, sampleRate, q, GetWidthFromQ(q), order };
}

double LevelAt(const FilterDesign& design, double frequency, double sampleRate = 48000)
{
    return 20 * std::log10(std::abs(design.GetResponse(frequency, sampleRate)));
}

// The poles of z^2 + a1 z + a2 lie inside the unit circle.
bool IsStable(const MBiquadCoefficients& coefficients)
{
    // Both conditions are needed: with a2 = 0.5, a1 has to stay between -1.5 and 1.5. Coefficients
    // that are NaN fail too, since comparisons with them are false.
    return std::abs(coefficients.a2) < 1 && std::abs(coefficients.a1) < 1 + coefficients.a2;
}

} // namespace

TEST(FilterDesign, RespondsAsDrawn)
{
    const double frequencies[] = { 100, 500, 1000, 4000 };
    struct Case {
        FilterKind kind;
        double levels[4];
    };
    // Levels at the four frequencies for a gain of 6 dB around 1000 Hz. The low shelf passes its
    // own frequency at half its gain, 3 dB, and the resonant low-pass is at 6.021 dB there, which
    // is 20 * log10(2) for a q of 2.
    for (const Case& c : {
             Case{ FilterKind::BandShelfA, { 0.028, 5.932, 5.994, 3.188 } },
             Case{ FilterKind::LowShelf, { 5.999, 5.679, 3.000, 0.020 } },
             Case{ FilterKind::LowSlope, { 3.736, 1.469, 0.550, 0.004 } },
             Case{ FilterKind::HighSlope, { 0.000, 0.078, 0.699, 3.094 } },
             Case{ FilterKind::ResonantLowPass, { 0.010, 0.422, 6.021, -73.315 } },
         }) {
        FilterDesign design;
        design.DesignHighOrder(c.kind, 6, MakeBand(1000, 48000, 2, 2));
        for (int i = 0; i < 4; ++i)
            EXPECT_NEAR(LevelAt(design, frequencies[i]), c.levels[i], 0.001)
                << "kind " << static_cast<int>(c.kind) << " at " << frequencies[i] << " Hz";
    }
}

TEST(FilterDesign, StaysStableWhateverTheSettings)
{
    // The combinations include bands far above half the sample rate, such as 190000 Hz at 8000,
    // and orders that aren't whole numbers. The first unstable section ends the test, so a fault
    // that affects many settings is reported once.
    for (const FilterKind kind : allKinds)
        for (const double sampleRate : { 8000.0, 44100.0, 48000.0, 96000.0, 192000.0, 384000.0 })
            for (const double frequency : { 20.0, 39.0, 1000.0, 9000.0, 13000.0, 20000.0, 190000.0 })
                for (const double q : { 0.05, 0.7, 20.0 })
                    for (const double order : { 0.0, 2.5, 9.6, 10.0 })
                        for (const double gain : { -48.0, 0.0, 48.0 }) {
                            FilterDesign filter, detector;
                            filter.DesignHighOrder(kind, gain, MakeBand(frequency, sampleRate, q, order));
                            detector.DesignDetector(kind, gain, MakeBand(frequency, sampleRate, q, order));
                            for (const FilterDesign* design : { &filter, &detector })
                                for (const auto& section : design->GetSections())
                                    ASSERT_TRUE(IsStable(section.coefficients))
                                        << "kind " << static_cast<int>(kind) << ", " << frequency << " Hz at "
                                        << sampleRate << ", q " << q << ", order " << order << ", gain " << gain;
                        }
}

TEST(FilterDesign, ReachesItsGainWhereSlopesEnd)
{
    FilterDesign design;
    // The slopes begin close to the ends of the audible range and have little room to rise, yet
    // the full gain has to be reached at 20 Hz and at 20 kHz.
    design.DesignHighOrder(FilterKind::LowSlope, 12, MakeBand(25, 48000, 1, 5));
    EXPECT_NEAR(LevelAt(design, 20), 12, 0.3);
    design.DesignHighOrder(FilterKind::HighSlope, -12, MakeBand(11000, 96000, 1, 5));
    EXPECT_NEAR(LevelAt(design, 20000, 96000), -12, 0.3);

    // A dynamic band is flat when it is designed, and moves later.
    design.DesignHighOrder(FilterKind::LowSlope, 0, MakeBand(25, 48000, 1, 5));
    // Sets the gain on the finished design. A design for 0 dB may therefore not leave out its
    // sections, though they do nothing yet.
    design.SetGain(6);
    EXPECT_NEAR(LevelAt(design, 20), 6, 0.3);
}

TEST(FilterDesign, ListensWhereItActs)
{
    // The detector has to pass the band's own frequency at about the band's gain and reject what
    // lies far off, here 50 Hz for a band at 1000 Hz. Otherwise distant sounds would drive a
    // dynamic band.
    const BandShape band = MakeBand(1000, 48000, 2, 4);
    for (const FilterKind kind : { FilterKind::Peak, FilterKind::BandShelfA, FilterKind::BandShelfB }) {
        FilterDesign detector;
        detector.DesignDetector(kind, 6, band);
        EXPECT_NEAR(LevelAt(detector, 1000), 6, 0.5) << static_cast<int>(kind);
        EXPECT_LT(LevelAt(detector, 50), -10) << static_cast<int>(kind);
    }
}

// It would ring there for seconds whenever the band moves.
TEST(FilterDesign, LeavesOutAnEdgeAtHalfTheSampleRate)
{
    ValtrixProcessorFilters::FilterDesign design;
    // The width of 0.5 is given directly instead of being derived from q. With the upper edge left
    // out, three sections remain, and the shelf must keep its full 12 dB at 20 kHz instead of
    // falling towards that edge.
    design.DesignHighOrder(ValtrixProcessorFilters::FilterKind::BandShelfB, 12, { 16000, 48000, 1, 0.5, 3 });
    EXPECT_EQ(design.GetSections().size(), 3u);
    EXPECT_NEAR(20 * std::log10(std::abs(design.GetResponse(20000, 48000))), 12, 0.01);
}
