#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MTexturedStyle.h"

#include <benchmark/benchmark.h>

namespace {

// All that opening the first editor pays for its look, and what dragging the size pays at every step. The argument is
// the size in percent.
void StyleLoad(benchmark::State& state)
{
    MXMLElement settings = MTexturedStyle::GetDefaultSettings();
    settings.SetDoubleAttribute("ResizeX", state.range(0) / 100.0);
    settings.SetDoubleAttribute("ResizeY", state.range(0) / 100.0);
    for (auto _ : state) {
        MTexturedStyle style;
        style.LoadSettings(settings);
        style.LoadDefinition();
    }
}
BENCHMARK(StyleLoad)->Arg(100)->Arg(160)->Arg(200)->Unit(benchmark::kMillisecond);

constexpr MSize graphSize{ 860, 400 };

void StylePaint(benchmark::State& state, MControlLook control)
{
    MTexturedStyle style;
    style.LoadDefinition();
    MBitmap bitmap(control.size, MBitmap::Kind::Surface);
    MDrawerUsingStyle drawer(bitmap, style, control);
    for (auto _ : state)
        style.PaintControl(control, drawer);
}
BENCHMARK_CAPTURE(StylePaint, button, { .type = MControlType::Button, .size = { 80, 22 } });
BENCHMARK_CAPTURE(StylePaint, tracker, { .type = MControlType::Tracker, .size = { 200, 20 }, .range = { .end = 0.5 } });
BENCHMARK_CAPTURE(StylePaint, graph, { .type = MControlType::Control, .size = graphSize });

// To compare the graph's background with.
void StylePlainFill(benchmark::State& state)
{
    MBitmap bitmap(graphSize);
    for (auto _ : state) {
        bitmap.Fill(MColor::FromRGB(0xFFFEFC));
        benchmark::ClobberMemory();
    }
}
BENCHMARK(StylePlainFill);

} // namespace
