/*
 * Times how long MSignalGeneratorComputer takes to compute one period of a generator, for
 * different shapes, for harmonics and for a generator with many features on. ComputePeriod is the
 * common loop; a plain std::sin loop gives the scale, and PlayPeriod times reading a finished
 * period instead.
 */
#include "dsp/generator/MSignalGeneratorComputer.h"

#include <benchmark/benchmark.h>
#include <cmath>

static void ComputePeriod(benchmark::State& state, const MSignalGenerator& generator)
{
    const auto computer = std::make_unique<MSignalGeneratorComputer>();
    // Done once before the loop, so that the passes time Prepare alone.
    computer->Reserve(generator);
    for (auto _ : state) {
        computer->Prepare(generator);
        benchmark::DoNotOptimize(computer->GetWave().data());
    }
}

// The cost of a period without tables.
static void PeriodOfStdSin(benchmark::State& state)
{
    MWave wave;
    for (auto _ : state) {
        for (int i = 0; i < waveLength; ++i)
            wave[i] = static_cast<float>(std::sin(i * 0.000767));
        benchmark::DoNotOptimize(wave.data());
    }
}
BENCHMARK(PeriodOfStdSin);

static void PeriodOfShape(benchmark::State& state)
{
    MSignalGenerator generator;
    // The argument runs over the whole numbers from 0 to 15, each a benchmark of its own.
    generator.shapePosition = static_cast<double>(state.range());
    ComputePeriod(state, generator);
}
BENCHMARK(PeriodOfShape)->DenseRange(0, 15);

static void PeriodOfHarmonics(benchmark::State& state)
{
    MSignalGenerator generator;
    generator.mode = MSignalGeneratorMode::Harmonics;
    generator.harmonicCount = MHarmonicSeries::maximalCount;
    // Called after the mode and the count are set, so that it works with both. The count is the
    // highest allowed.
    generator.GenerateHarmonics();
    ComputePeriod(state, generator);
}
BENCHMARK(PeriodOfHarmonics);

static void PeriodWithEverything(benchmark::State& state)
{
    MSignalGenerator generator;
    generator.envelopeDepth = generator.stepDepth = 0.5;
    generator.operations = { 0.3, 0.3, 0.3, 0.3, { 1, 1, 1, 1, 1, 1, 1 }, {}, true, 0.5, true };
    ComputePeriod(state, generator);
}
BENCHMARK(PeriodWithEverything);

// As many samples as a period has, read at another pitch. That costs the same for every shape.
static void PlayPeriod(benchmark::State& state)
{
    const auto computer = std::make_unique<MSignalGeneratorComputer>();
    computer->Prepare({});
    MWave block;
    for (auto _ : state) {
        // The position moves on by 0.00917 for each sample, so sample 100 is read at 0.917.
        for (int i = 0; i < waveLength; ++i)
            block[i] = computer->ComputeAt(i * 0.00917);
        benchmark::DoNotOptimize(block.data());
    }
}
BENCHMARK(PlayPeriod);
