#include "dsp/MEnvelopeFollower.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <cmath>
#include <vector>

// A block of 256 samples of a tone: its level turns twice in every period.
static void FollowTone(benchmark::State& state)
{
    std::vector<float> tone(256), block(256);
    for (int i = 0; i < 256; ++i)
        tone[i] = static_cast<float>(std::pow(std::sin(i * 0.13), 2));
    MEnvelopeFollower follower;
    follower.SetSettings({ 48000, 0.001, 0.01, true });
    MEnvelopeFollower::Channel channel;
    for (auto _ : state) {
        std::copy(tone.begin(), tone.end(), block.begin());
        follower.Process(channel, block.data(), 256);
        benchmark::DoNotOptimize(block.data());
    }
}
BENCHMARK(FollowTone);
