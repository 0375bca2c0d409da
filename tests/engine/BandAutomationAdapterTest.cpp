/*
 * Checks the adapter that presents the settings of all equalizer bands to a host as one flat list
 * of positions from 0 to 1. Positions are written through the adapter and read from the model, or
 * changed in the model and expected at a recording host. Texts are checked in both directions,
 * including typed ones that are out of range or make no sense.
 */
#include "engine/BandAutomationAdapter.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

// Keeps what the host hears.
struct RecordingHost final : MAutomationHost {
    void SendAutomationToHost(int index, double value) override { sent.push_back({ index, value }); }

    std::vector<std::pair<int, double>> sent;
};

// The adapter is built from the effect and the model, so it must stay declared after them.
struct BandAutomation : testing::Test {
    MPlugin effect;
    MEqualizerBase model;
    BandAutomationAdapter adapter{ effect, model };
};

TEST_F(BandAutomation, ReachesTheFieldsOfEveryBand)
{
    // Each band has 11 parameters: index 12 is 11 + 1, the second one of band 2, and 54 is 4 * 11
    // + 10, the last one of band 5.
    EXPECT_EQ(adapter.GetName(0), "Equalizer band 1 - Enable 1");
    EXPECT_EQ(adapter.GetName(12), "Equalizer band 2 - Frequency 2");
    EXPECT_EQ(adapter.GetName(54), "Equalizer band 5 - Threshold 5");
    EXPECT_EQ(adapter.GetDisplayName(54), adapter.GetName(54));

    for (int index = 0; index < adapter.count; ++index)
        adapter.SetValue(index, 1);
    for (const BandPoint& band : model.bands) {
        EXPECT_TRUE(band.isEnabled);
        EXPECT_EQ(band.frequency, BandPoint::highestFrequency);
        EXPECT_EQ(band.gain, 24);
        EXPECT_EQ(band.width, 1);
        EXPECT_EQ(band.type, ValtrixProcessorFilters::FilterType::AllPass);
        EXPECT_EQ(band.harmonics.depth, 1);
        EXPECT_EQ(band.harmonics.semitones, 48);
        EXPECT_EQ(band.dynamics.depth, 24);
        EXPECT_EQ(band.dynamics.attack, 1);
        EXPECT_EQ(band.dynamics.release, 10);
        EXPECT_EQ(band.dynamics.threshold, 1);
    }
    // The release follows the fourth power of the position, for fine control of short times: 10 *
    // 0.5^4 = 0.625.
    adapter.SetValue(9, 0.5);
    EXPECT_EQ(model.bands[0].dynamics.release, 0.625);
    adapter.SetValue(4, 0.5);
    EXPECT_EQ(model.bands[0].type, ValtrixProcessorFilters::FilterType::LowSlope) << "halves go up";
}

TEST_F(BandAutomation, TellsHostsWhatToResetTo)
{
    for (int index = 0; index < adapter.count; ++index)
        EXPECT_EQ(adapter.GetDefaultValue(index), adapter.GetValue(index)) << "of a new effect, parameter " << index;
}

TEST_F(BandAutomation, UnderstandsItsOwnTexts)
{
    for (int index = 0; index < BandAutomationAdapter::parametersPerBand; ++index)
        for (const double position : { 0.0, 0.1, 0.37, 0.5, 0.9, 1.0 }) {
            const MString text = adapter.GetValueTextFrom01(index, position);
            const double parsed = adapter.ParseText(index, text).value_or(-1);
            // Texts are compared, not positions, because a text is rounded and may parse to a
            // slightly different position.
            EXPECT_EQ(adapter.GetValueTextFrom01(index, parsed), text) << "parameter " << index << " at " << position;
        }

    EXPECT_EQ(adapter.GetValueText(3), "0.707107");

    struct Case {
        int index;
        const char* typed;
        double position;
    };
    constexpr double none = -1;
    // Frequencies are logarithmic from 20 to 20000, so 2000 is two of three decades. Numbers
    // beyond an end go to that end, as -30 dB does, while a wrong unit or a word gives no value.
    // For the attack, 20 ms is 0.02 of its one second, and the fourth root undoes the power.
    for (const Case& c : {
             Case{ 1, "2000", 2.0 / 3 },
             Case{ 2, "-30", 0 },
             Case{ 3, "100", 0 },
             Case{ 8, "20", std::pow(0.02, 0.25) },
             Case{ 10, "+6 dB", 1 },
             Case{ 1, "loud", none },
             Case{ 2, "50%", none },
         })
        EXPECT_NEAR(adapter.ParseText(c.index, c.typed).value_or(none), c.position, 1e-9) << c.typed;
}

TEST_F(BandAutomation, ShowsTheNearestEndForPositionsThatNoHostShouldAsk)
{
    for (int index = 0; index < BandAutomationAdapter::parametersPerBand; ++index) {
        EXPECT_EQ(adapter.GetValueTextFrom01(index, 2), adapter.GetValueTextFrom01(index, 1)) << index;
        // NaN compares false with both ends, so it needs its own care to land on the lowest
        // position.
        for (const double position : { -1.0, std::nan("") })
            EXPECT_EQ(adapter.GetValueTextFrom01(index, position), adapter.GetValueTextFrom01(index, 0)) << index;
    }
}

TEST_F(BandAutomation, TellsTheHostWhatTheEditorChanged)
{
    RecordingHost host;
    adapter.plugin = &host;
    adapter.firstIndex = 100;

    // A value set through the adapter counts as known to the host, so sending it back would be an
    // echo.
    adapter.SetValue(2, 0.25);
    adapter.SendChanges();
    EXPECT_TRUE(host.sent.empty()) << "the host knows what it has set itself";

    model.bands[1].gain = 12;
    adapter.SendChanges();
    adapter.SendChanges();
    ASSERT_EQ(host.sent.size(), 1u);
    // The index is 100 for the first parameter, 11 for the band before and 2 for the gain. The
    // position of 12 dB between -24 and 24 is 36 / 48 = 0.75. The second SendChanges had nothing
    // new to send.
    EXPECT_EQ(host.sent[0], std::pair(113, 0.75));
}
