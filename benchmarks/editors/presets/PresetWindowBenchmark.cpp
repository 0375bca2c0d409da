/*
 * Times opening the preset window on a library of 1,000 presets, and reading the file alone as the
 * part that can't be saved. ThousandPresets fills the library through a plug-in, then opens an
 * owner window on its desktop in memory, all before the loops start.
 */
#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "core/text/MFormat.h"
#include "editors/presets/MPresetUI.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/window/MWindow.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tests/support/MTestUserData.h"

#include <benchmark/benchmark.h>

// Opening the window on 1,000 presets should cost little more than reading their file, which it can't avoid.

namespace {

// The order of bases and members matters: user data and desktop are constructed before the plugin
// and the window, and are destroyed after them.
struct ThousandPresets : MTestUserData, MMemoryDesktop {
    explicit ThousandPresets(std::int64_t folderCount)
    {
        MXMLElement all;
        for (int i = 0; i < folderCount; ++i) {
            MXMLElement& folder = all.AddSubItem("Directory");
            folder.SetAttribute("Name", Format("Folder {0}", i));
            // The folder count should divide 1,000: 10 folders get 100 presets each, but 3 would
            // get 333 each and make 999. The names start again at "Sound 0" in every folder.
            for (int j = 0; j < 1000 / folderCount; ++j) {
                plugin.GetEffect().Randomize(1);
                MXMLElement& preset = folder.AddSubItem("preset");
                plugin.StoreSettings(MXMLDocument::Save(preset));
                preset.SetAttribute("name", Format("Sound {0}", j));
            }
        }
        MPresetLibrary& library = plugin.presets.library;
        library.ReplaceFolderContents(library.Read(), all);
        MCaptionPanel::Install(GetWindows());
        Open(owner);
    }

    MCorvaneAudioEffectPlugin plugin{ "Valtrix", std::make_unique<ValtrixAudioEffectPlugin>() };
    MWindow owner;
};

void ReadPresetsFile(benchmark::State& run)
{
    ThousandPresets presets(10);
    for (auto _ : run)
        MPresetFile("Valtrix").Read();
}

// With the reading, the first picture and the closing. The argument is the number of folders.
void OpenPresetWindow(benchmark::State& run)
{
    ThousandPresets presets(run.range(0));
    for (auto _ : run) {
        // Built anew in each pass, so no pass profits from the one before. Its destruction at the
        // end of the pass is timed too.
        MPresetUI fresh(presets.owner, { MPresetKind::Plugin("Valtrix"), {} });
        fresh.OpenPresetWindow();
        presets.Settle();
    }
}

} // namespace

BENCHMARK(ReadPresetsFile)->Unit(benchmark::kMicrosecond)->Iterations(100);
BENCHMARK(OpenPresetWindow)->Unit(benchmark::kMicrosecond)->Iterations(100)->Arg(10)->Arg(1);
