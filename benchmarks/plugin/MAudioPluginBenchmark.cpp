/*
 * Runs the same copy of a stereo block twice, once directly and once as the effect inside a plugin
 * with 36 interpolated parameters. Both use the same buffers, laid out as a host would pass them,
 * so the difference in time is what the plugin adds around its effect. Parameters and upsampling
 * are set up before processing is initialized.
 */
#include "plugin/MAudioPlugin.h"

#include <benchmark/benchmark.h>

#include <vector>

// The cost of the way through the plugin, beside a plain copy of the block. The effect does nothing but that copy.

static void CopyBlock(const float* const* in, float* const* out, int count)
{
    for (int channel = 0; channel < 2; ++channel)
        std::copy_n(in[channel], count, out[channel]);
}

struct CopyingPlugin : MAudioPlugin {
    CopyingPlugin()
    {
        // Two names each way, to match the two channels that the copy touches.
        inputChannelNames.Resize(2);
        outputChannelNames.Resize(2);
    }
    void Process(const float* const* in, float* const* out, int count) override { CopyBlock(in, out, count); }
};

// As many parameters that move as the equalizer has.
struct Parameters : MAutomationAdapter {
    Parameters()
        : MAutomationAdapter(36)
    {
    }
    double GetValue(int index) const override { return values[index]; }
    bool IsInterpolated(int) const override { return true; }
    MShared<double> values[36];
};

struct HostBlock {
    // One vector holds both inputs and then both outputs. For 64 samples the inputs start at 0 and
    // 64 and the outputs at 128 and 192, so they don't overlap.
    explicit HostBlock(int count)
        : samples(4 * count, 0.1f)
    {
        for (int channel = 0; channel < 2; ++channel) {
            inputs[channel] = samples.data() + channel * count;
            outputs[channel] = samples.data() + (2 + channel) * count;
        }
    }
    std::vector<float> samples;
    const float* inputs[maximalChannels] = {};
    float* outputs[maximalChannels] = {};
};

static void PlainCopy(benchmark::State& state)
{
    const int count = static_cast<int>(state.range(0));
    HostBlock block(count);
    for (auto _ : state) {
        CopyBlock(block.inputs, block.outputs, count);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PlainCopy)->Arg(64)->Arg(256);

static void ThroughThePlugin(benchmark::State& state)
{
    const int count = static_cast<int>(state.range(0));
    HostBlock block(count);
    // Declared before the plugin, so that it is destroyed after it.
    Parameters parameters;
    CopyingPlugin plugin;
    plugin.AddAutomationAdapter(parameters);
    plugin.IndexAutomationAdapters();
    plugin.settings.upsamplingFactor = static_cast<int>(state.range(1));
    plugin.InitProcessing();
    for (auto _ : state) {
        plugin.ProcessAudio(block.inputs, block.outputs, count, true);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(ThroughThePlugin)->ArgNames({ "samples", "upsampling" })->Args({ 64, 1 })->Args({ 256, 1 })->Args({ 256, 2 });
