#include "tests/editors/analyzer/MAnalyzerFixture.h"

#include "gui/window/Rules.h"
#include "tests/support/AllocationCounter.h"
#include "tools/session/MMusic.h"

#include <random>

namespace {

using AnalyzerDisplay = MAnalyzerFixture;

TEST_F(AnalyzerDisplay, PinkNoiseIsLevelAtSlope3AndFallsAt0)
{
    Change([](MAnalyzerSettings& settings) {
        settings.graphs[int(MProcessorKind::AverageInfinite)].isEnabled = true;
        settings.smoothness = 0.05;
    });
    // Low-passes an octave apart, whose sum falls by 3 dB an octave.
    std::minstd_rand random;
    std::array<double, 14> states = {};
    Play(8, [&] {
        double sum = 0;
        for (std::size_t i = 0; i < states.size(); ++i) {
            const double share = std::ldexp(1, -int(i));
            states[i] += share * (double(random() % 2001) / 1000 - 1 - states[i]);
            sum += states[i] / std::sqrt(share);
        }
        return float(sum / 50);
    });
    const MSpectrumGraph& curve = editor.GetCurve(MProcessorKind::AverageInfinite);
    for (const double hertz : { 400, 1600, 6400 })
        EXPECT_NEAR(GetShownLevel(curve, hertz), GetShownLevel(curve, 100), 1.5) << hertz;
    Change([](MAnalyzerSettings& settings) { settings.slope = 0; });
    EXPECT_NEAR(GetShownLevel(curve, 100) - GetShownLevel(curve, 6400), 18, 1.5);
}

TEST_F(AnalyzerDisplay, ASineStandsAtItsFrequencyAndIsNamedAtEveryRate)
{
    for (const double sampleRate : { 48000, 22050, 192000 }) {
        SetRate(sampleRate);
        PlaySine(1, 440);
        ASSERT_EQ(editor.GetPeakLabels().GetLabels().size(), 1u) << sampleRate;
        const MPeakLabels::Label& label = editor.GetPeakLabels().GetLabels()[0];
        EXPECT_EQ(label.text.Mid(label.text.ReverseFind(u' ')), " A4") << sampleRate;
        EXPECT_NEAR(label.peak.x, GetColumn(440), 2) << sampleRate;
        EXPECT_NEAR(GetShownLevel(average, 440), 0, 1) << sampleRate;
    }
}

TEST_F(AnalyzerDisplay, EveryNoteIsNamedRightWithDefaultSettings)
{
    const double lowestE = 440 * std::exp2(-41 / 12.0);
    for (int semitone = 0; semitone <= 80; ++semitone) { // to C8
        const double hertz = lowestE * std::exp2(semitone / 12.0);
        PlaySine(0.3, hertz);
        const std::vector<MPeakLabels::Label>& labels = editor.GetPeakLabels().GetLabels();
        ASSERT_EQ(labels.size(), 1u) << hertz;
        EXPECT_EQ(labels[0].text.Mid(labels[0].text.ReverseFind(u' ') + 1), GetNoteName(hertz)) << hertz;
        EXPECT_NEAR(average.FindPeaks().at(0).hertz / hertz, 1, hertz < 100 ? 0.01 : 0.003) << hertz;
    }
}

TEST_F(AnalyzerDisplay, SmoothingDoesNotWrapAroundAndTheAnalyticalOneKeepsPeaks)
{
    Change([](MAnalyzerSettings& settings) {
        settings.slope = settings.smoothness = 0;
        settings.isNormalized = false;
    });
    PlaySine(0.5, 18000);
    const double peak = average.FindPeaks().at(0).level;
    Change([](MAnalyzerSettings& settings) { settings.smoothness = 0.05; });
    EXPECT_LT(average.FindPeaks().at(0).level, peak - 0.3);
    EXPECT_NEAR(GetShownLevel(average, 20), -60, 0.001);
    Change([](MAnalyzerSettings& settings) { settings.isSmoothingMaximized = true; });
    EXPECT_NEAR(average.FindPeaks().at(0).level, peak, 0.001);
}

TEST_F(AnalyzerDisplay, LabelsCoverNothingAndStandAtTheirPeaks)
{
    Change([](MAnalyzerSettings& settings) {
        for (MAnalyzerGraphSettings& graph : settings.graphs)
            graph.isEnabled = graph.showsPeaks = true;
    });
    const MRect obstacle = editor.GetGraphArea().Shrunk(300, 20);
    editor.GetPeakLabels().getObstacles = [&] { return std::vector{ obstacle }; };
    const auto getDistance = [](const MPeakLabels::Label& label, MPoint peak) {
        const MPoint way = MRect::At(peak, { 1, 1 }).MovedInto(label.box).Position() - peak;
        return std::hypot(way.x, way.y);
    };
    MMusic music(rate);
    for (int look = 0; look < 6; ++look) {
        Play(0.25, std::ref(music));
        std::vector<MRect> taken{ obstacle };
        const std::vector<MPeakLabels::Label>& labels = editor.GetPeakLabels().GetLabels();
        for (const MPeakLabels::Label& label : labels) {
            for (const MPeakLabels::Label& other : labels)
                EXPECT_LE(getDistance(label, label.peak), getDistance(label, other.peak)) << "it seems to name another";
            EXPECT_TRUE(editor.GetGraphArea().Contains(label.box));
            EXPECT_TRUE(std::ranges::none_of(taken, [&](const MRect& other) { return other.Intersects(label.box); }));
            taken.push_back(label.box);
        }
        EXPECT_GT(taken.size(), 4u);
    }
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(AnalyzerDisplay, ASweepLeavesASlantedTraceThatEndsUnderThePeak)
{
    Click(Find("Sonogram"));
    Click(Find("Analyzer"));
    Change([](MAnalyzerSettings& settings) { settings.averageLength = 0; });
    for (double hertz = 500; hertz < 2000; hertz *= 1.03)
        PlaySine(0.05, hertz, 0.01);
    PlaySine(0.3, 2000, 0.01);

    const MRect& area = editor.GetGraphArea();
    const auto findTrace = [&](int rowsAgo) {
        const MBitmap picture = TakePicture(editor);
        int first = 0, last = 0;
        for (int x = area.left + 1; x <= area.Right(); ++x)
            if (const MColor pixel = picture.At(x, area.Bottom() - rowsAgo); pixel.red < 170 || pixel.blue < 170)
                first = std::exchange(last, x) == 0 ? x : first;
        return (first + last) / 2;
    };
    EXPECT_NEAR(findTrace(1), GetColumn(2000), 2);
    const int older = findTrace(60);
    EXPECT_TRUE(older > GetColumn(800) && older < GetColumn(1400)) << older;

    editor.SetView({ { 0.5, 0.75 }, { 0.2, 0.6 } });
    EXPECT_NEAR(findTrace(1), GetColumn(2000), 5);
    const int zoomed = findTrace(60);
    PlaySine(1, 2000, 0.01); // 47 frames
    EXPECT_NEAR(findTrace(107), zoomed, 8) << "it doesn't scroll";
}

TEST_F(AnalyzerDisplay, DecayHoldsUntilResetAndSilencePaintsNothing)
{
    Change([](MAnalyzerSettings& settings) { settings.decay = 1; });
    PlaySine(0.5, 1000);
    PlaySine(0.5, 1000, 0);
    EXPECT_GT(GetShownLevel(average, 1000), -1);
    Click(Find("Reset"));
    EXPECT_NEAR(GetShownLevel(average, 1000), -60, 0.001);

    int paints = 0;
    On(window, window.onPainted, [&] { ++paints; });
    PlaySine(0.5, 1000, 0);
    EXPECT_EQ(paints, 0);
}

TEST_F(AnalyzerDisplay, OutlastsHostileNumbersAndLackOfMemory)
{
    Change([](MAnalyzerSettings& settings) {
        settings.isSonogramEnabled = settings.comparisonGraph.isEnabled = settings.comparisonGraph.showsPeaks = true;
        settings.comparison[500] = std::numeric_limits<float>::max();
        settings.prefilter.points.front().y = settings.prefilter.points.back().y = -90;
    });
    Play(0.2, [sample = 0]() mutable { return std::array{ 0.5f, INFINITY, NAN, -3e38f }[++sample % 4]; });
    editor.SetView({ { 1 - 1e-8, 1 }, { 0, 1e-8 } });
    Settle();

    const auto hook = std::exchange(traceHook, [](const MString&) {});
    for (long allocation = 1; allocation < 400; allocation += 7) {
        editor.SetView({ { 0, 1 - double(allocation) / 1000 }, {} });
        const MMemoryShortage shortage(allocation, MMemoryShortage::Kind::Once);
        MGuard("test", [&] {
            editor.UpdateGraphs();
            Settle();
        });
    }
    traceHook = hook;

    editor.SetView({});
    Change([](MAnalyzerSettings& settings) { settings.comparisonGraph.isEnabled = false; });
    PlaySine(1, 1000);
    EXPECT_NEAR(GetShownLevel(average, 1000), 0, 1);
    EXPECT_TRUE(IsUpToDate(window));
}

} // namespace
