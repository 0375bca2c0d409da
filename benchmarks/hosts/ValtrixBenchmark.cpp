/*
 * Times a complete plugin: creating it, saving and loading its state, and processing audio with
 * its bands on. Every benchmark gets its plugin from one function that also prepares it for 48
 * kHz. The state benchmarks pass an XML element through the plugin's single storing method, with a
 * document that either saves or loads. The audio benchmarks mostly go through a helper class that
 * owns the plugin and its buffers; the one with linked parameters builds its own, as it has to
 * edit the state first.
 */
#include "hosts/CreatePluginObject.h"

#include "io/MMemoryStream.h"
#include "io/xml/MXMLWriter.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <cmath>
#include <vector>

static std::unique_ptr<MAudioPlugin> CreatePrepared()
{
    std::unique_ptr<MAudioPlugin> plugin = CreatePluginObject();
    // The sample rate is set first, so that it is known when processing is initialized.
    plugin->StoreSampleRate(48000);
    plugin->InitProcessing();
    return plugin;
}

static void CreatePlugin(benchmark::State& run)
{
    // The plugin is a temporary, so its destruction is timed as well.
    for (auto _ : run)
        benchmark::DoNotOptimize(CreatePrepared());
}
BENCHMARK(CreatePlugin)->Unit(benchmark::kMicrosecond);

static void SaveState(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    for (auto _ : run) {
        // A new element for each pass; otherwise the saved settings would meet those of the pass
        // before.
        MXMLElement state("settings");
        plugin->Store(MXMLDocument::Save(state));
    }
}
BENCHMARK(SaveState)->Unit(benchmark::kMicrosecond);

static void CompressState(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    MXMLElement state("settings");
    plugin->Store(MXMLDocument::Save(state));
    for (auto _ : run) {
        MMemoryStream stream;
        MXMLWriter::SaveZLib(state, stream);
        // The state is the same in each pass, so the last value written stands for all of them.
        run.counters["bytes"] = stream.GetData().Size();
    }
}
BENCHMARK(CompressState)->Unit(benchmark::kMicrosecond);

static void LoadState(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    MXMLElement state("settings");
    plugin->Store(MXMLDocument::Save(state));
    for (auto _ : run)
        plugin->Store(MXMLDocument::Load(state));
}
BENCHMARK(LoadState)->Unit(benchmark::kMicrosecond);

namespace {

// A plugin with all five bands on, and noise for it.
class Player {
public:
    // The vectors hold both channels one after the other, hence twice the count.
    Player(int count, bool isDynamic)
        : count(count)
        , noise(2 * count)
        , sound(2 * count)
    {
        for (int i = 0; i < 5; ++i) {
            plugin->SetParameter(firstBand + i * band + enabled, 1);
            plugin->SetParameter(firstBand + i * band + gain, 0.6);
            plugin->SetParameter(firstBand + i * band + dynamics, isDynamic ? 0.7 : 0.5);
        }
        unsigned seed = 1;
        // The unsigned seed wraps around without harm, and 15 of its bits become a sample from
        // -0.5 up to just below 0.5. The first seed is 2745024, which gives 41 and so about
        // -0.4987. The start is fixed, so all players get the same noise.
        for (float& sample : noise)
            sample = static_cast<float>((seed = seed * 214013 + 2531011) >> 16 & 0x7FFF) / 32768.0f - 0.5f;
    }

    void MoveMiddleBand(double position) { plugin->SetParameter(firstBand + 2 * band + frequency, position); }
    void Play() { plugin->ProcessAudio(in, out, count, true); }

private:
    // A parameter's index is the first band's, plus 11 for each band before its own, plus the
    // setting: the frequency of the middle band is 6 + 2 * 11 + 1 = 29.
    static constexpr int firstBand = 6, band = 11, enabled = 0, frequency = 1, gain = 2, dynamics = 7;

    const std::unique_ptr<MAudioPlugin> plugin = CreatePrepared();
    int count;
    std::vector<float> noise, sound;
    // Members are initialized in the order they are declared, so these pointers must come after
    // the count and the vectors. Channels beyond the second stay null.
    const float* in[maximalChannels] = { noise.data(), noise.data() + count };
    float* out[maximalChannels] = { sound.data(), sound.data() + count };
};

} // namespace

// The host moves one band's frequency with every block. "still" is the time as a multiple of that without automation,
// measured in turns with it.
static void AutomatedBlock(benchmark::State& run)
{
    constexpr int blocksPerTurn = 64;
    const int count = static_cast<int>(run.range(0));
    Player still(count, run.range(1) != 0), moving(count, run.range(1) != 0);
    using Clock = std::chrono::steady_clock;
    std::chrono::duration<double> stillTime{}, movingTime{};
    // One turn counts as 64 iterations, so the time set for a whole turn is reported per block.
    while (run.KeepRunningBatch(blocksPerTurn)) {
        const auto start = Clock::now();
        for (int block = 0; block < blocksPerTurn; ++block)
            still.Play();
        const auto middle = Clock::now();
        for (int block = 0; block < blocksPerTurn; ++block) {
            // The position falls from 0.564 at block 0 to 0.5 at block 32 and climbs to 0.562 at
            // block 63, one step short of where the next turn begins. So it moves by 0.002 with
            // each block and never jumps.
            moving.MoveMiddleBand(0.5 + 0.002 * std::abs(block - blocksPerTurn / 2));
            moving.Play();
        }
        const std::chrono::duration<double> time = Clock::now() - middle;
        stillTime += middle - start;
        movingTime += time;
        // Only the turn with automation is reported; the other one shows up in the ratio alone.
        run.SetIterationTime(time.count());
    }
    run.counters["still"] = movingTime / stillTime;
}
BENCHMARK(AutomatedBlock)
    ->ArgNames({ "samples", "dynamic" })
    ->ArgsProduct({ { 64, 256 }, { 0, 1 } })
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

// "core" is the share of one processor core at 48 kHz.
static void ProcessBlock(benchmark::State& run)
{
    const int count = static_cast<int>(run.range(0));
    Player player(count, true);
    for (auto _ : run)
        player.Play();
    // The rate would be seconds of sound per second of work; inverted, it is work per sound. 64
    // samples last 1333 microseconds, so a block that takes 13.3 gives 0.01.
    run.counters["core"] = benchmark::Counter(
        count / 48000.0, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(ProcessBlock)->Arg(64)->Arg(256)->Unit(benchmark::kMicrosecond);

// A switch that never rests, with this many links to each of five bands. What counts is that three links a band cost
// little more than one: the bands are designed once for each piece of the block, not once for each link.
static void RampMultiParameter(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    MXMLElement state("settings");
    plugin->Store(MXMLDocument::Save(state));
    MXMLElement& multiParameter = state.GetOrAddSubItem("MultiParameters").AddSubItem("MultiParameter0");
    multiParameter.SetAttribute("Mode", "Trigger");
    constexpr int firstBand = 6, band = 11, enabled = 0, gain = 2, width = 3, frequency = 1, multiParameterValue = 61;
    constexpr int settings[] = { gain, frequency, width };
    // An argument of 1 links only the gains, 5 links in all; 3 adds frequency and width and makes
    // 15.
    for (int i = 0; i < 5; ++i)
        for (const int setting : std::span(settings).first(run.range(0))) {
            MXMLElement& link = multiParameter.AddSubItem("Parameter");
            link.SetAttribute("ParameterName", plugin->GetParameterID(firstBand + i * band + setting));
            link.SetAttribute("Range", "0.4");
        }
    plugin->Store(MXMLDocument::Load(state));
    // The state was saved before this, so switching the bands on ahead of the load could be undone
    // by it.
    for (int i = 0; i < 5; ++i)
        plugin->SetParameter(firstBand + i * band + enabled, 1);

    constexpr int count = 256;
    std::vector<float> input(2 * count, 0.1f), sound(2 * count);
    const float* in[maximalChannels] = { input.data(), input.data() + count };
    float* out[maximalChannels] = { sound.data(), sound.data() + count };
    int blocks = 0;
    for (auto _ : run) {
        // 300 blocks of 256 samples are 1.6 seconds of sound at 48 kHz; the first pass triggers
        // too.
        if (blocks++ % 300 == 0) // before it is back at rest
            plugin->SetParameter(multiParameterValue, 1);
        plugin->ProcessAudio(in, out, count, true);
    }
}
BENCHMARK(RampMultiParameter)->Arg(1)->Arg(3)->Unit(benchmark::kMicrosecond);
