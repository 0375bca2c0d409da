/*
 * Compares three ways to run biquad filters over a stereo block of 256 samples: a plain loop for
 * each section and channel, a chain of stages in one call, and sections whose coefficients may
 * differ from sample to sample. All three use the same coefficients. Each pass first restores the
 * input and then filters it in place, while the filter memories carry on from pass to pass.
 */
#include "platform/signal/MBiquad.h"

#include <array>
#include <benchmark/benchmark.h>

namespace {

constexpr int blockLength = 256;
// In the order b0, b1, b2, a1, a2. The gain is 1 at both ends of the spectrum: 0.01 / 0.01 at zero
// frequency and 3.91 / 3.91 at half the sample rate.
constexpr MBiquadCoefficients bell{ 1.01, -1.95, 0.95, -1.95, 0.96 };

struct Stereo {
    std::array<std::array<float, blockLength>, 2> samples{};
    // Points into this object's own samples, so they must be declared first. A copied object would
    // still point into the old one, which is why the benchmarks copy the samples alone.
    std::array<float*, 2> channels{ samples[0].data(), samples[1].data() };

    Stereo()
    {
        // A sawtooth from -0.18 to 0.18 that starts again every 37 samples.
        for (int i = 0; i < blockLength; ++i)
            samples[0][i] = samples[1][i] = static_cast<float>(i % 37 - 18) * 0.01f;
    }
};

// One section as anyone would write it.
struct BareSection {
    MBiquadCoefficients coefficients = bell;
    MBiquadMemory memory;

    void Process(const float* in, float* out, int count)
    {
        const auto [b0, b1, b2, a1, a2] = coefficients;
        // Works on local copies and stores them after the loop. With empty memory, an input of 1
        // gives y = 1.01, s1 = 0.0195 and s2 = -0.0196.
        auto [s1, s2] = memory;
        for (int i = 0; i < count; ++i) {
            const double x = in[i], y = b0 * x + s1;
            s1 = b1 * x - a1 * y + s2;
            s2 = b2 * x - a2 * y;
            out[i] = static_cast<float>(y);
        }
        memory = { s1, s2 };
    }
};

// The argument is the number of sections over stereo.
void BareSections(benchmark::State& state)
{
    Stereo audio;
    const Stereo source;
    std::vector<BareSection> sections(static_cast<std::size_t>(2 * state.range(0)));
    for (auto _ : state) {
        // Without this the sections would filter their own output over and over.
        audio.samples = source.samples;
        // Even sections take the left channel and odd ones the right, so an argument of 5 makes 10
        // sections.
        for (std::size_t i = 0; i < sections.size(); ++i)
            sections[i].Process(audio.channels[i % 2], audio.channels[i % 2], blockLength);
        benchmark::ClobberMemory();
    }
}

void Chain(benchmark::State& state)
{
    Stereo audio;
    const Stereo source;
    std::vector<std::array<MBiquadMemory, 2>> memories(static_cast<std::size_t>(state.range(0)));
    std::vector<MBiquadStage> stages;
    // The stages keep pointers into the vector, so it has its full size before and must not grow
    // after.
    for (auto& memory : memories)
        stages.push_back({ &bell, memory.data() });
    for (auto _ : state) {
        audio.samples = source.samples;
        ProcessBiquads(stages, audio.channels.data(), audio.channels.data(), 2, blockLength);
        benchmark::ClobberMemory();
    }
}

void MovingSections(benchmark::State& state)
{
    Stereo audio;
    const Stereo source;
    // One set for each sample of the block, though all are equal.
    const std::vector<MBiquadCoefficients> coefficients(blockLength, bell);
    std::vector<std::array<MBiquadMemory, 2>> memories(static_cast<std::size_t>(state.range(0)));
    for (auto _ : state) {
        audio.samples = source.samples;
        for (auto& memory : memories)
            ProcessMovingBiquad(
                coefficients.data(), memory.data(), audio.channels.data(), audio.channels.data(), 2, blockLength);
        benchmark::ClobberMemory();
    }
}

BENCHMARK(BareSections)->Arg(1)->Arg(5)->Arg(20);
BENCHMARK(Chain)->Arg(1)->Arg(5)->Arg(20);
BENCHMARK(MovingSections)->Arg(1)->Arg(5);

} // namespace
