#include "hosts/CreatePluginObject.h"

#include "io/MMemoryStream.h"
#include "io/xml/MXMLWriter.h"

#include <benchmark/benchmark.h>
#include <vector>

static std::unique_ptr<MAudioPlugin> CreatePrepared()
{
    std::unique_ptr<MAudioPlugin> plugin = CreatePluginObject();
    plugin->StoreSampleRate(48000);
    plugin->InitProcessing();
    return plugin;
}

static void CreatePlugin(benchmark::State& run)
{
    for (auto _ : run)
        benchmark::DoNotOptimize(CreatePrepared());
}
BENCHMARK(CreatePlugin)->Unit(benchmark::kMicrosecond);

static void SaveState(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    for (auto _ : run) {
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

// All five bands are on and dynamic. "core" is the share of one processor core at 48 kHz.
static void ProcessBlock(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    constexpr int firstBand = 6, band = 11, enabled = 0, gain = 2, dynamics = 7;
    for (int i = 0; i < 5; ++i) {
        plugin->SetParameter(firstBand + i * band + enabled, 1);
        plugin->SetParameter(firstBand + i * band + gain, 0.6);
        plugin->SetParameter(firstBand + i * band + dynamics, 0.7);
    }

    const int count = static_cast<int>(run.range(0));
    std::vector<float> noise(2 * count), sound(2 * count);
    unsigned seed = 1;
    for (float& sample : noise)
        sample = static_cast<float>((seed = seed * 214013 + 2531011) >> 16 & 0x7FFF) / 32768.0f - 0.5f;
    const float* in[maximalChannels] = { noise.data(), noise.data() + count };
    float* out[maximalChannels] = { sound.data(), sound.data() + count };
    for (auto _ : run)
        plugin->ProcessAudio(in, out, count, true);
    run.counters["core"] = benchmark::Counter(
        count / 48000.0, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(ProcessBlock)->Arg(64)->Arg(256)->Unit(benchmark::kMicrosecond);

// A switch that never rests, with this many links to each of five bands. What counts is that three links a band cost
// little more than one: the bands are designed once for each piece of the block, not once for each link.
static void RampMacro(benchmark::State& run)
{
    const auto plugin = CreatePrepared();
    MXMLElement state("settings");
    plugin->Store(MXMLDocument::Save(state));
    MXMLElement& macro = state.GetOrAddSubItem("MultiParameters").AddSubItem("MultiParameter0");
    macro.SetAttribute("Mode", "Trigger");
    constexpr int firstBand = 6, band = 11, enabled = 0, gain = 2, width = 3, frequency = 1, macroValue = 61;
    constexpr int settings[] = { gain, frequency, width };
    for (int i = 0; i < 5; ++i)
        for (const int setting : std::span(settings).first(run.range(0))) {
            MXMLElement& link = macro.AddSubItem("Parameter");
            link.SetAttribute("ParameterName", plugin->GetParameterID(firstBand + i * band + setting));
            link.SetAttribute("Range", "0.4");
        }
    plugin->Store(MXMLDocument::Load(state));
    for (int i = 0; i < 5; ++i)
        plugin->SetParameter(firstBand + i * band + enabled, 1);

    constexpr int count = 256;
    std::vector<float> input(2 * count, 0.1f), sound(2 * count);
    const float* in[maximalChannels] = { input.data(), input.data() + count };
    float* out[maximalChannels] = { sound.data(), sound.data() + count };
    int blocks = 0;
    for (auto _ : run) {
        if (blocks++ % 300 == 0) // before it is back at rest
            plugin->SetParameter(macroValue, 1);
        plugin->ProcessAudio(in, out, count, true);
    }
}
BENCHMARK(RampMacro)->Arg(1)->Arg(3)->Unit(benchmark::kMicrosecond);
