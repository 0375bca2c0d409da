// The editor on the desktop in memory, which costs one more copy of what is painted. The argument is the size in per
// cent.
#include "editors/equalizer/EqShapeGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "tools/pictures/MEditorScene.h"

#include <benchmark/benchmark.h>

#include <list>
#include <thread>

namespace {

constexpr MSize graphSize = { 800, 450 };

// Four spectra and five dynamic bands.
void MakeBusy(MEditorSession& session)
{
    session.effect.GetEqualizer().Change([](MEqualizerBase& model) {
        double gain = 9;
        for (BandPoint& band : model.bands) {
            band.isEnabled = true;
            // The sign flips before each use, so the bands get -9, 9, -9, 9, -9.
            band.gain = gain = -gain;
            band.dynamics.depth = -6;
        }
    });
    session.effect.analyzer.GetLiveSettings().Change([](MAnalyzerSettings& settings) {
        settings.isEnabled = true;
        for (MAnalyzerGraphSettings& spectrum : settings.graphs)
            spectrum.isEnabled = true;
    });
}

// An editor scene that is ready to measure: busy, with the graph at its nominal size for the
// scale, and with a second of sound played.
struct BusyEditor : MEditorScene {
    explicit BusyEditor(const benchmark::State& state)
        : MEditorScene(static_cast<double>(state.range(0)) / 100)
    {
        MakeBusy(session);
        MEditorWindow& editor = session.OpenEditor();
        graph = &Find<MGraphEditor>("Graph");
        // The graph's size can't be set directly, so the window grows by what the graph lacks. If
        // the graph is 700 wide and should be 800, the window becomes 100 wider.
        editor.TakeSize(editor.GetSize() + GetWindows().GetStyle().Resize(graphSize) - graph->GetSize());
        session.CloseEditor();
        session.OpenEditor();
        session.Play(1000);
    }

    // Belongs to the editor that the constructor opened first. OpenEditor below destroys that
    // editor in its loop and doesn't use this pointer.
    MGraphEditor* graph;
};

// The yardstick.
void CopyGraphPixels(benchmark::State& state)
{
    // Whole-number division, so the argument has to be a multiple of 100. The scale counts in both
    // directions: 200 percent makes four times the pixels, 1,440,000.
    const int scale = static_cast<int>(state.range(0)) / 100;
    const std::vector<MColor> from(graphSize.width * graphSize.height * scale * scale);
    std::vector<MColor> to = from;
    for (auto _ : state) {
        std::ranges::copy(from, to.begin());
        benchmark::DoNotOptimize(to.data());
        benchmark::ClobberMemory();
    }
}

void RepaintGraph(benchmark::State& state)
{
    BusyEditor editor(state);
    for (auto _ : state) {
        // Marks the whole graph as stale, as Settle would otherwise have nothing new to paint.
        editor.graph->Invalidate();
        editor.Settle();
    }
}

// All that the GUI thread does twenty times a second: the pass, reading the spectra, the curve, painting.
void TickOfEditor(benchmark::State& state)
{
    BusyEditor editor(state);
    for (auto _ : state) {
        state.PauseTiming();
        // As many samples as play during one update interval. Processing and analyzing them is not
        // the GUI thread's work, so both happen while the timer is paused.
        editor.session.Process(static_cast<int>(MEditorSession::sampleRate) * MEditorWindow::updateInterval / 1000);
        editor.session.effect.analyzer.CatchUp();
        state.ResumeTiming();
        editor.Wait(MEditorWindow::updateInterval);
    }
}

void StepOfDraggedBand(benchmark::State& state)
{
    BusyEditor editor(state);
    const BandPoint& band = editor.session.effect.model.bands[2];
    // The pointer goes down exactly on the third band's handle, found by mapping its frequency and
    // gain to a pixel. The moves that follow then drag that band.
    editor.MouseDown(
        { *editor.graph, editor.graph->GetTransform(equalizerRanges).ToWholePixel({ band.frequency, band.gain }) });
    // The sign flips before each move: 3 to the left, 3 to the right and so on. The band stays
    // near its place however many passes run.
    int delta = 3;
    for (auto _ : state)
        editor.MoveBy({ delta = -delta, 0 });
    editor.MouseUp();
}

// Built, laid out and painted; the style is loaded already.
void OpenEditor(benchmark::State& state)
{
    BusyEditor editor(state);
    for (auto _ : state) {
        editor.session.CloseEditor();
        // Closing alone would keep the editor for the next opening; destroying it makes each pass
        // build a new one.
        editor.session.plugin.editor.Destroy();
        editor.session.OpenEditor();
    }
}

// In real time, with blocks of 10 ms on one audio thread. A block is late when all ten take longer than that.
void TenOpenEditors(benchmark::State& state)
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds blockTime(10), tickTime(MEditorWindow::updateInterval);
    MEditorScene scene;
    // A list, because its elements never move: the references to the sessions stay valid while
    // more are added.
    std::list<MEditorSession> sessions;
    for (int i = 0; i < 10; ++i) {
        MEditorSession& session = sessions.emplace_back(scene);
        // The generator gives 1 to about 2.147e9, so the samples lie between -0.1 and about 0.115.
        // Each session starts from the same default seed.
        session.input
            = [random = std::minstd_rand()]() mutable { return static_cast<float>(random()) * 1e-10f - 0.1f; };
        MakeBusy(session);
        session.OpenEditor({ 880, 760 });
        session.Play(200);
    }

    // Both are plain variables. Only the audio thread writes them while it runs, and they are read
    // after it has been joined.
    int late = 0;
    Clock::duration slowest{};
    std::jthread audio([&](std::stop_token stop) {
        while (!stop.stop_requested()) {
            const Clock::time_point start = Clock::now();
            // The ten sessions share one thread and so one deadline: together they have 10 ms for
            // their blocks of 10 ms.
            for (MEditorSession& session : sessions)
                session.Process(static_cast<int>(MEditorSession::sampleRate / 100));
            slowest = std::max(slowest, Clock::now() - start);
            late += Clock::now() - start > blockTime;
            // Returns at once if the time has passed already. The next start is taken afresh, so
            // one late block doesn't make the following ones late.
            std::this_thread::sleep_until(start + blockTime);
        }
    });
    for (auto _ : state) {
        const Clock::time_point start = Clock::now();
        scene.Wait(MEditorWindow::updateInterval);
        // Keeps the GUI at its real rate. The wall time of a pass is therefore at least one
        // interval; the CPU time tells how much work was done.
        std::this_thread::sleep_until(start + tickTime);
    }
    // Assigning an empty thread requests the stop and joins. This has to come before the counters
    // are read and before the sessions are destroyed.
    audio = {};
    state.counters["late"] = late;
    state.counters["slowest ms"] = std::chrono::duration<double, std::milli>(slowest).count();
}

} // namespace

BENCHMARK(CopyGraphPixels)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);
BENCHMARK(RepaintGraph)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);
BENCHMARK(TickOfEditor)->Arg(100)->Arg(200)->Iterations(100)->Unit(benchmark::kMillisecond);
BENCHMARK(StepOfDraggedBand)->Arg(100)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenEditor)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond);
BENCHMARK(TenOpenEditors)->Iterations(60)->Unit(benchmark::kMillisecond);
