/*
 * Times the preset library of a plug-in that is filled with 1,000 random presets. Each benchmark
 * builds a Library of its own before its loop, so the filling is never timed. Beside the full step
 * to the next preset stand its parts: expanding and loading one preset, and reading the file.
 */
#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/text/MFormat.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "tests/support/MTestUserData.h"

#include <benchmark/benchmark.h>

// A step through a library of 1,000 presets should cost what can't be avoided: expanding one preset, and loading it.

namespace {

struct Library {
    Library()
    {
        plugin.InitProcessing();
        MXMLElement all;
        // The name is set after StoreSettings has written to the element, so that it goes on top
        // of the stored settings. All presets are gathered in one tree first and replace the
        // folder's contents in a single call.
        for (int i = 0; i < 1000; ++i) {
            plugin.GetEffect().Randomize(1);
            MXMLElement& preset = all.AddSubItem("preset");
            plugin.StoreSettings(MXMLDocument::Save(preset));
            preset.SetAttribute("name", Format("Sound {0}", i));
        }
        plugin.presets.library.ReplaceFolderContents(plugin.presets.library.Read(), all);
    }

    // Declared before the plugin, so it is constructed first and outlives it.
    const MTestUserData user;
    MCorvaneAudioEffectPlugin plugin{ "Valtrix", std::make_unique<ValtrixAudioEffectPlugin>() };
};

void StepThroughPresets(benchmark::State& run)
{
    Library library;
    for (auto _ : run)
        library.plugin.presets.LoadPresetByOffset(1);
}

void ExpandAndLoadPreset(benchmark::State& run)
{
    Library library;
    const std::vector<MPreset> presets = library.plugin.presets.library.Read().CollectPresets();
    // Counts on without end and is wrapped by the modulo: with 1,000 presets, pass 1,000 takes the
    // first one again. The list must not be empty, as its size is the divisor.
    std::size_t index = 0;
    for (auto _ : run) {
        MXMLElement contents = presets[index++ % presets.size()].GetContents();
        library.plugin.StoreSettings(MXMLDocument::Load(contents));
    }
}

// The additional cost of the first step, and of each one after another instance has changed the file.
void ReadPresetLibrary(benchmark::State& run)
{
    Library library;
    for (auto _ : run)
        MPresetFile("Valtrix").Read();
}

void AddPreset(benchmark::State& run)
{
    Library library;
    MPresetManager& presets = library.plugin.presets;
    // The library is read in each pass, so that reading is part of the measured time. With 20
    // passes it can grow by no more than 20 presets.
    for (auto _ : run)
        presets.AddPreset(presets.library.Read(), "New");
}

} // namespace

BENCHMARK(StepThroughPresets)->Unit(benchmark::kMicrosecond)->Iterations(3000);
BENCHMARK(ExpandAndLoadPreset)->Unit(benchmark::kMicrosecond)->Iterations(3000);
BENCHMARK(ReadPresetLibrary)->Unit(benchmark::kMicrosecond)->Iterations(30);
BENCHMARK(AddPreset)->Unit(benchmark::kMicrosecond)->Iterations(20);
