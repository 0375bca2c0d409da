#include "tests/editors/equalizer/MEqualizerGraphTest.h"

namespace {

class ResponseCurve : public MEqualizerGraphTest {
protected:
    // Up to where the filters of up-sampling begin to cut.
    void ExpectTheTruth(int channel = 0, int curve = 0)
    {
        const std::vector<float> response = MeasureImpulseResponse()[channel];
        Wait(100);
        const std::span pixels = FindGraph<EqShapeGraph>(curve).GetPixels();
        for (std::size_t column = 0; column < pixels.size(); column += 19) {
            const double hertz = std::pow(10, GetTransform().ToValueX(pixels[column].x));
            if (hertz > 16000)
                return;
            const double heard = equalizerRanges.y.Clamp(GetLevel(response, hertz));
            ASSERT_NEAR(pixels[column].y, GetTransform().ToPixelY(heard), 1) << hertz << " Hz";
        }
    }
};

} // namespace

TEST_F(ResponseCurve, IsWhatIsHeardOfEveryType)
{
    for (int type = 0; type < ValtrixProcessorFilters::filterTypeCount; ++type) {
        SCOPED_TRACE(type);
        Change([&](MEqualizerBase& model) {
            BandPoint& band = model.bands[2];
            band.type = static_cast<ValtrixProcessorFilters::FilterType>(type);
            band.gain = type % 2 == 0 ? 9 : -14;
            band.order = type % 4;
            band.width = 0.7;
        });
        ExpectTheTruth();
    }
}

TEST_F(ResponseCurve, IsWhatIsHeardWithHarmonicsPassFiltersAndUpsampling)
{
    Change([](MEqualizerBase& model) {
        model.bands[2].gain = 15;
        model.bands[2].width = 0.4;
        model.bands[2].harmonics.depth = 0.8;
        model.lowPassType = static_cast<MAudioFilters::LowPassType>(3);
    });
    plugin.SetParameter(session.FindParameter("High-pass"), 0.25);
    plugin.SetParameter(session.FindParameter("Low-pass"), 0.93);
    plugin.SetParameter(session.FindParameter("Dry/wet"), 0.7);
    for (const int factor : { 1, 4 }) {
        SCOPED_TRACE(factor);
        plugin.UpdateUpsamplingFactor(factor);
        ExpectTheTruth();
    }
    graphEditor.SetView({ .x = { 0.4, 0.7 }, .y = { 0.3, 1 } });
    ExpectTheTruth();
}

TEST_F(ResponseCurve, IsTwoWhenTheChannelsDiffer)
{
    EXPECT_FALSE(FindGraph<EqShapeGraph>(1).visible);
    Change([](MEqualizerBase& model) {
        model.bands[2].gain = 12;
        model.bands[2].isRight = false;
    });
    EXPECT_TRUE(FindGraph<EqShapeGraph>(1).visible);
    ExpectTheTruth(0);
    ExpectTheTruth(1, 1);
    Change([](MEqualizerBase& model) { model.bands[2].isRight = true; });
    EXPECT_FALSE(FindGraph<EqShapeGraph>(1).visible);
    EXPECT_TRUE(IsUpToDate(session.GetEditor()));
}

TEST_F(ResponseCurve, ShowsNoChannelThatIsNotProcessed)
{
    for (const auto& [isRight, depth] : { std::pair(false, 0), std::pair(true, 0), std::pair(true, 6) }) {
        Change([=](MEqualizerBase& model) {
            model.bands[2].gain = 12;
            model.bands[2].isLeft = !isRight;
            model.bands[2].isRight = isRight;
            model.bands[2].dynamics.depth = depth; // a dynamic band acts on whatever is processed
            model.bands[2].dynamics.threshold = 1;
        });
        for (const MChannelMode mode : { MChannelMode::Left, MChannelMode::Right }) {
            plugin.GetLiveProcessing().Change([=](MProcessingSettings& settings) { settings.channelMode = mode; });
            ExpectTheTruth(mode == MChannelMode::Right);
            EXPECT_FALSE(FindGraph<EqShapeGraph>(1).visible);
        }
    }
}

TEST_F(ResponseCurve, MovesWithTheDynamicsOnlyWhileSoundRuns)
{
    Change([](MEqualizerBase& model) {
        model.bands[2].gain = 3;
        model.bands[2].dynamics.depth = -12;
    });
    const auto playTone = [&](double amplitude) {
        session.input = [=, sample = 0]() mutable {
            return static_cast<float>(
                amplitude * std::sin(2 * std::numbers::pi * 632 * sample++ / MEditorSession::sampleRate));
        };
        return session.Play(400)[0];
    };
    const std::vector<float> loud = playTone(0.5);
    const double heard = 20 * std::log10(*std::max_element(loud.end() - 1000, loud.end()) / 0.5);
    EXPECT_LT(heard, 0);
    EXPECT_NEAR(GetCurveAt(632), heard, 0.3);
    playTone(0);
    EXPECT_NEAR(GetCurveAt(632), 3, 0.1);

    playTone(0.5);
    Wait(700);
    EXPECT_NEAR(GetCurveAt(632), 3, 0.1) << "it has frozen when the host stopped";
}
