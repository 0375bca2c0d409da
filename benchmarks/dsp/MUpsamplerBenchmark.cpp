/*
 * Times an upsampling of 256 samples to 512, and a forward and an inverse real transform of 1,024
 * samples as the yardstick for it. Filter, buffers and transform are set up before the loops.
 */
#include "dsp/MUpsampler.h"

#include <benchmark/benchmark.h>

#include <vector>

// One channel up by 2, beside the two transforms that its filter is made of.

static constexpr int blockSize = 512;

static void TwoTransforms(benchmark::State& state)
{
    MRealFFT fft(2 * blockSize);
    std::vector<float> block(2 * blockSize, 0.1f);
    for (auto _ : state) {
        fft.Forward(block.data());
        fft.Inverse(block.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(TwoTransforms);

static void UpsampleBy2(benchmark::State& state)
{
    MUpsamplingFilter filter;
    filter.Design(2, true, 48000);
    MUpsampler upsampler;
    upsampler.Reset(filter);
    std::vector<float> in(blockSize / 2, 0.1f), out(blockSize);
    for (auto _ : state) {
        upsampler.Upsample(filter, in.data(), out.data(), blockSize / 2);
        // Forces the output to be written in each pass, though nothing reads it.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(UpsampleBy2);
