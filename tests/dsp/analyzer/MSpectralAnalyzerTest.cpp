#include "dsp/analyzer/MSpectralAnalyzer.h"

#include "core/Decibels.h"
#include "core/threads/MThread.h"
#include "dsp/analyzer/MAnalysisLayout.h"
#include "dsp/analyzer/MFrameTransform.h"
#include "io/MMemoryClipboard.h"
#include "tests/io/Support.h"
#include "tests/support/AllocationCounter.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <thread>

namespace {

using ChannelMode = MSpectralAnalyzerChannelMode;
using Display = MSpectralAnalyzer::Display;
using enum MProcessorKind;
using Sound = std::vector<float>;

constexpr double onBin = 85 * 48000.0 / 4096;
constexpr int onBinPoint = 579;
constexpr double onBinLevel = 0.5;

Sound Sine(double frequency, int count, double amplitude = 1, double rate = 48000)
{
    Sound sound(count);
    for (int i = 0; i < count; ++i)
        sound[i] = static_cast<float>(amplitude * std::sin(2 * std::numbers::pi * frequency * i / rate));
    return sound;
}

int PointOf(double frequency)
{
    return static_cast<int>(displayPointCount * std::log10(frequency / 20) / 3);
}

int FindLoudest(const MSpectrum& spectrum)
{
    return static_cast<int>(std::ranges::max_element(spectrum) - spectrum.begin());
}

struct Analyzer : MSpectralAnalyzer {
    explicit Analyzer(double rate = 48000)
    {
        SetSampleRate(rate);
        SetDisplay(Display::Shown);
        Change([](MAnalyzerSettings& settings) {
            settings.isEnabled = true;
            for (MAnalyzerGraphSettings& graph : settings.graphs)
                graph.isEnabled = true;
        });
    }

    template <typename Operation>
    void Change(Operation&& change)
    {
        MAnalyzerSettings changed = GetSettings();
        change(changed);
        Reinitialize(changed);
    }

    // In blocks that fit neither frames nor any decimation.
    void Play(const Sound& left, const Sound* right = nullptr)
    {
        for (int done = 0; done < std::ssize(left); done += 513) {
            const float* channels[] = { &left[done], right ? &(*right)[done] : nullptr };
            FeedChannels(channels, right ? 2 : 1, std::min<int>(513, left.size() - done));
            CatchUp();
        }
    }

    float GetLevel(MProcessorKind kind = Average, int channel = 0) { return GetSpectrum(kind, channel)[onBinPoint]; }
    float GetHighest(MProcessorKind kind = Average) { return std::ranges::max(GetSpectrum(kind)); }
};

} // namespace

TEST(SpectralAnalyzer, MeasuresASineExactly)
{
    Analyzer analyzer;
    const Sound sine = Sine(onBin, 4096);
    MFrameTransform transform;
    transform.Configure({ analyzer.GetSettings(), 48000 }, analyzer.GetSettings());
    EXPECT_NEAR(transform.Transform(sine.data())[85], -0.693147, 1e-6);

    MAnalyzerSettings quick = analyzer.GetSettings();
    quick.timeResolution = 1;
    transform.Configure({ quick, 48000 }, quick);
    Sound beginning(4096);
    std::copy(sine.end() - 960, sine.end(), beginning.end() - 960);
    EXPECT_NEAR(transform.Transform(beginning.data())[85], -0.693147, 1e-3) << "a short window has the newest sound";

    analyzer.Play({ sine.begin(), sine.end() - 1 });
    EXPECT_NEAR(analyzer.GetHighest(), 1e-10, 1e-14) << "before the first frame";
    EXPECT_EQ(analyzer.GetHighest(Maximum), 0);
    analyzer.Play({ sine.back() });
    for (const MProcessorKind kind : { Average, AverageInfinite, Maximum, MaximumInfinite }) {
        EXPECT_EQ(FindLoudest(analyzer.GetSpectrum(kind)), onBinPoint);
        EXPECT_NEAR(analyzer.GetLevel(kind), onBinLevel, 1e-5);
    }
}

TEST(SpectralAnalyzer, ShowsTonesInTheirPlaceAtEveryRateAndLevel)
{
    struct Case {
        double rate;
        bool isSuperResolution;
        double frequency;
    };
    for (const Case& c :
        { Case{ 44100, false, 15000 }, { 192000, false, 5000 }, { 384000, false, 5000 }, { 48000, true, 40 },
            { 48000, true, 200 }, { 48000, true, 700 }, { 192000, true, 2500 }, { 48000, true, 9000 } }) {
        SCOPED_TRACE(testing::Message() << c.frequency << " Hz at " << c.rate);
        Analyzer analyzer(c.rate);
        analyzer.Change([&](MAnalyzerSettings& settings) { settings.isSuperResolution = c.isSuperResolution; });
        analyzer.Play(Sine(c.frequency, 70000, 1, c.rate));
        const MSpectrum spectrum = analyzer.GetSpectrum(Average);
        EXPECT_NEAR(FindLoudest(spectrum), PointOf(c.frequency), 3);
        EXPECT_NEAR(ToDecibels(analyzer.GetHighest()), -6.5, 0.9) << "between two bins, the window loses 1.4 dB";
        EXPECT_LT(ToDecibels(spectrum[PointOf(c.frequency / 1.9)]), -60) << "nothing is made up";
    }

    Analyzer analyzer(384000);
    analyzer.Play(Sine(96000 - 5000, 40000, 1, 384000));
    EXPECT_LT(ToDecibels(analyzer.GetHighest()), -90) << "what lies above the lowered rate doesn't fold down";
}

TEST(SpectralAnalyzer, KeepsEachStatisticForItsTime)
{
    // Also where frames overlap so densely that they can't be closer.
    for (const int overlap : { 2, 12 }) {
        Analyzer analyzer(4096);
        analyzer.Change([&](MAnalyzerSettings& settings) {
            settings.fftSizePower = 10;
            settings.overlapPower = overlap;
            settings.averageLength = 0.5;
        });
        analyzer.Play(Sine(1024, 4096, 1, 4096));
        analyzer.Play(Sine(1024, 4096, 0.01, 4096));
        EXPECT_NEAR(analyzer.GetHighest(Average), 0.005, 1e-5);
        EXPECT_NEAR(analyzer.GetHighest(AverageInfinite), 0.05, 0.015) << "the geometric mean";
        EXPECT_NEAR(analyzer.GetHighest(MaximumInfinite), 0.5, 1e-4);
        const float sunk = analyzer.GetHighest(Maximum);
        analyzer.FeedSilence(4096);
        analyzer.CatchUp();
        EXPECT_NEAR(analyzer.GetHighest(Maximum), sunk / std::numbers::e, 1e-4) << "in a second";

        analyzer.Change([](MAnalyzerSettings& settings) { settings.overlapPower = 1; });
        analyzer.CatchUp();
        EXPECT_NEAR(analyzer.GetHighest(MaximumInfinite), 0.5, 1e-4) << "the bins are still the same";
        analyzer.Reset();
        EXPECT_EQ(analyzer.GetHighest(MaximumInfinite), 0);
    }
}

TEST(SpectralAnalyzer, AveragesLeaveDigitalSilenceOut)
{
    for (const int overlap : { 2, 12 }) {
        Analyzer analyzer(4096);
        analyzer.Change([&](MAnalyzerSettings& settings) {
            settings.fftSizePower = 10;
            settings.overlapPower = overlap;
            settings.averageLength = 1;
        });
        for (int hit = 0; hit < 2; ++hit) {
            analyzer.Play(Sine(1024, 2048, 1, 4096));
            analyzer.Play(Sound(2048));
            EXPECT_GT(analyzer.GetHighest(Average), 0.1) << "only the frames that begin or end the tone are softer";
            analyzer.Play(Sound(4096));
            EXPECT_NEAR(analyzer.GetHighest(Average), 1e-10, 1e-14) << "the tone is past";
            EXPECT_GT(analyzer.GetHighest(AverageInfinite), 0.1);
        }
    }
}

TEST(SpectralAnalyzer, ListensToWhatIsChosen)
{
    struct Case {
        const char* why;
        void (*change)(MAnalyzerSettings&);
        Display display;
        double first, second;
    };
    const Sound left = Sine(onBin, 4096), right = Sine(onBin, 4096, 0.5);
    for (const Case& c : std::vector<Case>{
             { "the mix", [](auto&) {}, Display::Shown, 0.75, 0 },
             { "left", [](auto& s) { s.channelMode = ChannelMode::Left; }, Display::Shown, 1, 0 },
             { "right", [](auto& s) { s.channelMode = ChannelMode::Right; }, Display::Shown, 0.5, 0 },
             { "both", [](auto& s) { s.channelMode = ChannelMode::LeftAndRight; }, Display::Hidden, 1, 0.5 },
             { "frozen", [](auto& s) { s.isFrozen = true; }, Display::Shown, 0, 0 },
             { "hidden", [](auto& s) { s.isEnabledWhenHidden = false; }, Display::Hidden, 0, 0 },
             { "without an editor", [](auto&) {}, Display::None, 0, 0 },
             { "that curve is off", [](auto& s) { s.graphs[0].isEnabled = false; }, Display::Shown, 0, 0 },
         }) {
        Analyzer analyzer;
        analyzer.Change(c.change);
        analyzer.SetDisplay(c.display);
        analyzer.Play(left, &right);
        EXPECT_NEAR(analyzer.GetLevel(Average, 0), c.first * onBinLevel, 1e-5) << c.why;
        EXPECT_NEAR(analyzer.GetLevel(Average, 1), c.second * onBinLevel, 1e-5) << c.why;
    }
}

TEST(SpectralAnalyzer, ShapesTheSpectrum)
{
    // Four harmonics, on bins that are high enough for each point to show its highest.
    Sound sound(4096);
    for (int harmonic = 1; harmonic <= 4; ++harmonic)
        std::ranges::transform(sound, Sine(3000 * harmonic, 4096, 0.2), sound.begin(), std::plus());
    const auto measure = [&](void (*change)(MAnalyzerSettings&), double frequency) {
        Analyzer analyzer;
        analyzer.Change(change);
        analyzer.Play(sound);
        MSpectrum spectrum = analyzer.GetSpectrum(Average);
        analyzer.ApplyPrefilter(spectrum);
        return ToDecibels(std::ranges::max(std::span(spectrum).subspan(PointOf(frequency) - 2, 5)));
    };

    const auto plain = [](MAnalyzerSettings&) {};
    const auto peaks = [](MAnalyzerSettings& s) { s.peakDetection = 0.5; };
    EXPECT_NEAR(measure(peaks, 6000), -20, 0.001);
    EXPECT_NEAR(measure(peaks, 3100), measure(plain, 3100) - 60, 0.01);

    const auto fundamentals = [](MAnalyzerSettings& s) { s.deharmonize = 1, s.timeResolution = 1; };
    EXPECT_NEAR(measure(fundamentals, 3000), -20, 1);
    EXPECT_LT(measure(fundamentals, 6000), -80);

    const auto shortWindow = [](MAnalyzerSettings& s) { s.timeResolution = 1; };
    EXPECT_NEAR(measure(shortWindow, 3000), -20, 0.001);
    EXPECT_GT(measure(shortWindow, 3100), measure(plain, 3100) + 30) << "it makes tones wider";

    const auto prefiltered = [](MAnalyzerSettings& s) { s.prefilter.points[1].y = -30, s.prefilterDepth = 0.5; };
    EXPECT_NEAR(measure(prefiltered, 6000), -20 + 15 * std::log10(6000 / 20) / 3, 0.05);
}

TEST(SpectralAnalyzer, GivesTheSonogramARowForEachFrame)
{
    Analyzer analyzer;
    analyzer.Change([](MAnalyzerSettings& s) { s.isEnabled = false, s.isSonogramEnabled = true; });
    analyzer.Play(Sine(onBin, 4096 + 2 * 1024));
    const auto rows = analyzer.TakeSonogramRows();
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_NEAR(rows[2][onBinPoint], onBinLevel, 1e-5);

    analyzer.Change([](MAnalyzerSettings& s) { s.overlapPower = 8; });
    analyzer.Play(Sine(2 * onBin, 20000));
    analyzer.Play(Sine(onBin, 9000));
    const auto latest = analyzer.TakeSonogramRows();
    ASSERT_EQ(latest.size(), 1024u) << "the editor was closed for long";
    EXPECT_EQ(FindLoudest(latest[900]), onBinPoint) << "the latest sound";
}

TEST(SpectralAnalyzer, CopiesCurvesForComparison)
{
    Analyzer source, target;
    MMemoryClipboard clipboard;
    source.Change([](MAnalyzerSettings& settings) { settings.graphs[0].isEnabled = false; });
    source.Play(Sine(1000, 6000));
    source.CopySpectrumToClipboard(clipboard, Average);
    EXPECT_NE(GetError([&] { target.PasteComparison(clipboard); }), "") << "that curve is off";
    EXPECT_FALSE(target.GetSettings().comparisonGraph.isEnabled);

    source.CopySpectrumToClipboard(clipboard);
    EXPECT_EQ(clipboard.GetDocument("MAnalyzerResults").GetName(), "MAnalyzerSpectrum");
    target.PasteComparison(clipboard);
    EXPECT_EQ(target.GetSettings().comparison, source.GetSpectrum(AverageInfinite));
    EXPECT_TRUE(target.GetSettings().comparisonGraph.isEnabled);
}

TEST(SpectralAnalyzer, BearsAnySoundAtAnyRate)
{
    for (const double rate : { 1.0, 8000.0, 1e12 }) {
        for (const bool isSuperResolution : { false, true }) {
            Analyzer analyzer(rate);
            analyzer.Change(
                [&](MAnalyzerSettings& s) { s.isSuperResolution = isSuperResolution, s.deharmonize = 0.5; });
            Sound sound = Sine(23999, 9000, 3e38);
            sound[100] = std::nanf("");
            analyzer.Play(sound);
            for (const MProcessorKind kind : { Average, AverageInfinite, Maximum })
                EXPECT_TRUE(std::ranges::all_of(analyzer.GetSpectrum(kind), [](float x) { return std::isfinite(x); }))
                    << rate;
        }
    }
}

// Far more than any processor can transform, and than the queue holds.
TEST(SpectralAnalyzer, MakesNothingUpWhenItCannotKeepUp)
{
    Analyzer analyzer;
    analyzer.Change([](MAnalyzerSettings& settings) { settings.overlapPower = 8; });
    const Sound sine = Sine(1000, 480);
    const float* const channels[] = { sine.data(), sine.data() };
    for (int round = 0; round < 2; ++round) {
        const long allocations = CountAllocations();
        for (int block = 0; block < 1000; ++block)
            analyzer.FeedChannels(channels, 2, 480);
        EXPECT_EQ(CountAllocations(), allocations);
        analyzer.CatchUp();
    }
    EXPECT_NEAR(analyzer.GetHighest(AverageInfinite), analyzer.GetHighest(MaximumInfinite), 1e-4);
    EXPECT_LT(analyzer.GetSpectrum(MaximumInfinite)[PointOf(5000)], 1e-6) << "no click where sound was lost";
}

TEST(SpectralAnalyzer, WorksByItselfWhileEverythingChanges)
{
    Analyzer analyzer;
    std::jthread audio([&](std::stop_token token) {
        const Sound sine = Sine(onBin, 4096);
        const float* const channels[] = { sine.data(), sine.data() };
        for (; !token.stop_requested(); MThread::Sleep(2))
            analyzer.FeedChannels(channels, 2, 4096);
    });
    for (int i = 0; i < 60; ++i) {
        analyzer.Change([i](MAnalyzerSettings& settings) {
            settings.fftSizePower = 10 + i % 4;
            settings.isSuperResolution = i % 5 == 0;
            settings.isSonogramEnabled = i % 7 < 4;
            settings.channelMode = static_cast<ChannelMode>(i / 3 % 4);
        });
        analyzer.SetDisplay(i % 10 == 3 ? Display::None : Display::Shown);
        MThread::Sleep(2);
        analyzer.GetSpectrum(Maximum, i % 2);
        analyzer.TakeSonogramRows();
        analyzer.Reset();
    }
    analyzer.Change([](MAnalyzerSettings& settings) { settings.fftSizePower = 12; });
    const auto isRight = [&] { return std::abs(analyzer.GetLevel() - onBinLevel) < 1e-4; };
    int tries = 0;
    for (; tries < 3000 && !isRight(); ++tries)
        MThread::Sleep(10);
    EXPECT_LT(tries, 3000);
}

TEST(SpectralAnalyzer, CapturesSignalsToCompareWith)
{
    MSpectralAnalyzer analyzer;
    MComparisonSource& all = analyzer.AddComparisonSource();
    MComparisonSource& one = analyzer.AddComparisonSource(AverageInfinite);
    const Sound left = Sine(onBin, 8192), right(8192);
    const float* channels[] = { left.data(), right.data() };
    MAnalyzerSettings settings = analyzer.GetSettings();
    const auto capture = [&](MComparisonSource& source, MProcessorKind kind) {
        analyzer.Reinitialize(settings);
        analyzer.Reset();
        analyzer.FeedCapture(channels, 2, 8192, source);
        analyzer.CatchUp();
        return analyzer.GetSpectrum(kind, source)[onBinPoint];
    };
    analyzer.SetSampleRate(48000);
    EXPECT_EQ(capture(all, Maximum), 0) << "without a display";

    analyzer.SetDisplay(Display::Shown);
    EXPECT_THROW(analyzer.AddComparisonSource(), MException);
    settings.isEnabled = false;
    settings.channelMode = ChannelMode::Mix;
    EXPECT_NEAR(capture(one, AverageInfinite), onBinLevel / 2, 1e-4) << "the curves needn't be on";
    EXPECT_EQ(capture(one, Maximum), 0) << "it keeps one kind only";
    settings.channelMode = ChannelMode::LeftAndRight;
    settings.isEnabled = true;
    EXPECT_NEAR(capture(all, Average), onBinLevel, 1e-4);
    EXPECT_LT(analyzer.GetSpectrum(Average)[onBinPoint], 1e-6) << "the display hears nothing of it";

    analyzer.FeedSilence(16384);
    analyzer.CatchUp();
    EXPECT_LT(analyzer.GetSpectrum(Average, all)[onBinPoint], 1e-6);
    settings.isFrozen = true;
    EXPECT_LT(capture(all, MaximumInfinite), 1e-6) << "reset, and frozen";
}
