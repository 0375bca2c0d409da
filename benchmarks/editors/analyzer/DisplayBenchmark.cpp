// One step of the analyzer's display, from taking the spectra to the window's picture, beside one copy of its pixels.
// The argument is the style's size in percent.

#include "editors/analyzer/MAnalyzerGraphEditor.h"
#include "gui/window/MWindow.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/pictures/LoadScaledStyle.h"

#include <benchmark/benchmark.h>

#include <random>

namespace {

constexpr MSize displaySize{ 800, 450 };

// The choice is applied before the window opens, so the first layout and picture are not part of
// the loop. Each pass then feeds new noise, updates the graphs and lets the desktop settle.
void ShowAnalyzer(benchmark::State& state, void (*choose)(MAnalyzerSettings&))
{
    MMemoryDesktop desktop(LoadScaledStyle(double(state.range(0)) / 100));
    // Large enough for the graph at 200 percent, which takes 1600 x 900 pixels.
    desktop.GetSystem().workAreas = { { 0, 0, 3840, 2160 } };
    MSpectralAnalyzer analyzer;
    analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);
    MWindow window({}, { .size = displaySize });
    MAnalyzerGraphEditor& editor = window.AddClient<MAnalyzerGraphEditor>(analyzer);
    editor.settings.Change([&](MAnalyzerSettings& settings) {
        settings.isEnabled = true;
        choose(settings);
    });
    desktop.Open(window);

    std::minstd_rand random;
    std::vector<float> noise(2205);
    // One channel, so the address of this pointer serves as the array of channels. The vector must
    // keep its buffer, and so its size, while the loop runs.
    const float* const channels = noise.data();
    for (auto _ : state) {
        // Making the noise and analyzing it is left out of the time; only the display's own work
        // is measured.
        state.PauseTiming();
        // The remainder runs from 0 to 2000, which maps to -1 to 1 in steps of 0.001.
        std::ranges::generate(noise, [&] { return float(random() % 2001) / 1000 - 1; });
        analyzer.FeedChannels(&channels, 1, int(noise.size()));
        analyzer.CatchUp();
        state.ResumeTiming();
        editor.UpdateGraphs();
        desktop.Settle();
    }
}

void ChooseFourSpectra(MAnalyzerSettings& settings)
{
    for (MAnalyzerGraphSettings& graph : settings.graphs)
        graph.isEnabled = true;
}

// The costliest choice here: on top of the four spectra come fills, peaks and the sonogram, and
// the first graph is filled with colors by value.
void ChooseEverything(MAnalyzerSettings& settings)
{
    for (MAnalyzerGraphSettings& graph : settings.graphs)
        graph.isEnabled = graph.isFilled = graph.showsPeaks = true;
    settings.isSonogramEnabled = settings.graphs[0].fillsWithColorValues = true;
}

void CopyAnalyzerPixels(benchmark::State& state)
{
    // Multiplies before it divides, so the whole-number arithmetic loses nothing for 100 and 200:
    // 800 * 200 / 100 = 1600.
    const MSize size{ int(displaySize.width * state.range(0) / 100), int(displaySize.height * state.range(0) / 100) };
    MBitmap source(size), target(size);
    for (auto _ : state)
        benchmark::DoNotOptimize(target.CopyRectFrom(target.GetRect(), source, {}));
}

BENCHMARK(CopyAnalyzerPixels)->Arg(100)->Arg(200);
// The empty function leaves the graphs at their defaults, with only the analyzer itself switched
// on.
BENCHMARK_CAPTURE(ShowAnalyzer, OneSpectrum, [](MAnalyzerSettings&) {})->Arg(100)->Arg(200);
BENCHMARK_CAPTURE(ShowAnalyzer, FourSpectra, ChooseFourSpectra)->Arg(100)->Arg(200);
BENCHMARK_CAPTURE(ShowAnalyzer, Everything, ChooseEverything)->Arg(100)->Arg(200);

} // namespace
