#include "engine/FilterDesign.h"
#include <benchmark/benchmark.h>
#include <cmath>
#include <vector>

using namespace ValtrixProcessorFilters;

static constexpr int BlockSize = 256;
static constexpr BandShape Band{ 1000, 48000, 2, 0.66, 5 };

// What dynamic bands are measured by: two channels through ten sections whose taps stay.
static void TenSections(benchmark::State& state)
{
    FilterDesign design;
    design.DesignHighOrder(FilterKind::Peak, 6, Band);
    std::vector<float> samples(BlockSize, 0.1f);
    MBiquad sections[10][2];
    for (auto& pair : sections)
        for (MBiquad& section : pair)
            section.SetTaps(design.GetSections()[0].taps);
    for (auto _ : state)
        for (auto& pair : sections)
            for (MBiquad& section : pair)
                section.Process(samples.data(), samples.data(), BlockSize);
}
BENCHMARK(TenSections);

// The filters of five bands whose gain moves with every sample.
static void FiveMovingBands(benchmark::State& state)
{
    const auto kind = static_cast<FilterKind>(state.range(0));
    FilterDesign design;
    design.DesignHighOrder(kind, 6, Band);
    std::vector<float> left(BlockSize, 0.1f), right(BlockSize, 0.1f), amplitudes(BlockSize, 1.2f);
    std::vector<MBiquadTaps> taps(BlockSize);
    float* const channels[] = { left.data(), right.data() };
    std::vector<MBiquadMemory> memory(2 * 5 * design.GetSections().size());
    for (auto _ : state) {
        auto* next = memory.data();
        for (int band = 0; band < 5; ++band)
            for (const auto& section : design.GetSections()) {
                section.ComputeTaps(amplitudes.data(), taps.data(), BlockSize);
                ProcessMovingBiquad(taps.data(), next, channels, channels, 2, BlockSize);
                next += 2;
            }
    }
}
BENCHMARK(FiveMovingBands)
    ->ArgName("kind")
    ->Arg(static_cast<int>(FilterKind::Peak))
    ->Arg(static_cast<int>(FilterKind::ResonantLowShelf));

static void Design(benchmark::State& state)
{
    FilterDesign design;
    double gain = 1;
    for (auto _ : state) {
        design.DesignHighOrder(static_cast<FilterKind>(state.range(0)), gain, Band);
        benchmark::DoNotOptimize(design);
        gain = -gain;
    }
}
BENCHMARK(Design)->ArgName("kind")->DenseRange(0, FilterKindCount - 1);

static void MoveGain(benchmark::State& state)
{
    FilterDesign design;
    design.DesignHighOrder(static_cast<FilterKind>(state.range(0)), 1, Band);
    double gain = 1;
    for (auto _ : state) {
        design.SetGain(gain);
        benchmark::DoNotOptimize(design);
        gain = -gain;
    }
}
BENCHMARK(MoveGain)->ArgName("kind")->DenseRange(0, static_cast<int>(FilterKind::HighSlope));
