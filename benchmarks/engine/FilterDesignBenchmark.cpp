/*
 * Times the full design of a high-order filter for each filter kind, and the cheaper way of
 * changing only the gain of a finished design.
 */
#include "engine/FilterDesign.h"

#include <benchmark/benchmark.h>

using namespace ValtrixProcessorFilters;

static constexpr BandShape band{ 1000, 48000, 2, 0.66, 5 };

static void Design(benchmark::State& state)
{
    FilterDesign design;
    double gain = 1;
    for (auto _ : state) {
        design.DesignHighOrder(static_cast<FilterKind>(state.range(0)), gain, band);
        benchmark::DoNotOptimize(design);
        // Alternates between 1 and -1, so that no pass repeats the gain of the one before.
        gain = -gain;
    }
}
BENCHMARK(Design)->ArgName("kind")->DenseRange(0, filterKindCount - 1);

static void MoveGain(benchmark::State& state)
{
    FilterDesign design;
    // SetGain needs a finished design to start from, made once outside the loop.
    design.DesignHighOrder(static_cast<FilterKind>(state.range(0)), 1, band);
    double gain = 1;
    for (auto _ : state) {
        design.SetGain(gain);
        benchmark::DoNotOptimize(design);
        gain = -gain;
    }
}
BENCHMARK(MoveGain)->ArgName("kind")->DenseRange(0, static_cast<int>(FilterKind::HighSlope));
