/*
 * Measures the spectral analyzer with stereo noise: the whole analysis against bare transforms,
 * the feeding alone, and the reading of a spectrum. A Rig holds the noise, the settings and the
 * analyzer for each run. Where blocks are fed, CatchUp follows on the same thread, inside the
 * measured time or outside it.
 */
#include "dsp/analyzer/MSpectralAnalyzer.h"

#include "dsp/analyzer/MAnalysisLayout.h"
#include "platform/signal/MRealFFT.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <random>

namespace {

using Clock = std::chrono::steady_clock;
constexpr int blockLength = 1024;

// Stereo at 48 kHz. The argument is the power of two of the overlap.
struct Rig {
    explicit Rig(const benchmark::State& state)
    {
        // Seeded by default, so every run gets the same noise.
        std::minstd_rand random;
        for (float& sample : noise)
            sample = std::uniform_real_distribution(-1.0f, 1.0f)(random);
        settings.isEnabled = true;
        settings.overlapPower = static_cast<int>(state.range(0));
        analyzer.SetSampleRate(48000);
        analyzer.Reinitialize(settings);
        analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);
    }

    void Feed()
    {
        const float* const channels[] = { noise.data(), noise.data() + blockLength };
        analyzer.FeedChannels(channels, 2, blockLength);
    }

    // Both channels in one buffer: the first 1,024 samples are the left one, the rest the right
    // one.
    std::vector<float> noise = std::vector<float>(2 * blockLength);
    MAnalyzerSettings settings;
    MSpectralAnalyzer analyzer;
};

double Measure(auto&& body)
{
    const Clock::time_point start = Clock::now();
    body();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

// Reorders the values, which must not be empty. For an even count it takes the upper of the two in
// the middle: 4, 1, 3, 2 gives 3.
double GetMedian(std::vector<double>& values)
{
    std::ranges::nth_element(values, values.begin() + std::ssize(values) / 2);
    return values[values.size() / 2];
}

// All the work for eight blocks, in turns with the bare transforms that they need.
void Analyze(benchmark::State& state)
{
    constexpr int blockCount = 8;
    Rig rig(state);
    const MAnalysisLayout layout(rig.settings, 48000);
    MRealFFT fft(layout.frameSize);
    std::vector<float> frame(layout.frameSize);
    std::vector<double> whole, bare;
    for (auto _ : state) {
        whole.push_back(Measure([&] {
            for (int i = 0; i < blockCount; ++i)
                rig.Feed();
            rig.analyzer.CatchUp();
        }));
        bare.push_back(Measure([&] {
            // One transform for each hop in the 8,192 samples of a pass; a hop of 256 would make
            // 32.
            for (int i = 0; i < blockCount * blockLength / layout.hop; ++i)
                fft.Forward(frame.data());
        }));
    }
    state.counters["timesBareFFTs"] = GetMedian(whole) / GetMedian(bare);
    // The samples of a pass last 8,192 / 48,000 s, about 171 ms, so a median of 1.71 ms counts as
    // 1 percent.
    state.counters["percentOfCore"] = 100 * GetMedian(whole) * 48000 / (blockCount * blockLength);
}

// The cost of a block on the audio thread.
void Feed(benchmark::State& state)
{
    Rig rig(state);
    for (auto _ : state) {
        state.SetIterationTime(Measure([&] { rig.Feed(); }));
        rig.analyzer.CatchUp();
    }
}

void ReadOut(benchmark::State& state)
{
    Rig rig(state);
    rig.analyzer.CatchUp();
    for (auto _ : state)
        benchmark::DoNotOptimize(rig.analyzer.GetSpectrum(MProcessorKind::Average));
}

BENCHMARK(Analyze)->Arg(2)->Arg(12);
// The count is fixed because only the short feeding is reported as time. Left to itself, the
// library would add passes until that time sufficed, each with an untimed CatchUp.
BENCHMARK(Feed)->Arg(2)->Arg(12)->UseManualTime()->Iterations(200);
BENCHMARK(ReadOut)->Arg(2);

} // namespace
