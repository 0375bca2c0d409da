/*
 * Times drawing a label and measuring its text, with a blended fill of the same area as the
 * yardstick. All three take font, text and area from a Label made before the loop.
 */
#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/draw/TextLayout.h"
#include "tests/support/gui/TestFonts.h"

#include <benchmark/benchmark.h>

// A label of 40 characters whose glyphs are known, beside one pass over the pixels that it covers.

namespace {

// The members are initialized in this order, which they rely on: the area is measured from font
// and text, and the drawer needs the window.
struct Label {
    const MFont font = LoadTestFont("DejaVuSans");
    const MString text = u"Band 3: 1250 Hz, -4.50 dB, Q 0.71 (Peak)";
    const MRect area = MRect::At({ 8, 8 }, MeasureTextExtent(font, text));
    MBitmap window{ { 800, 100 }, MBitmap::Kind::Surface };
    MDrawerToMBitmap drawer{ window };
};

void LabelDrawn(benchmark::State& state)
{
    Label label;
    for (auto _ : state) {
        label.drawer.AlignedTextOut(label.font, label.area, label.text, MTextFlags::Caption, MColor::FromRGB(0x2C2B29));
        benchmark::ClobberMemory();
    }
}
BENCHMARK(LabelDrawn);

void LabelAreaBlended(benchmark::State& state)
{
    Label label;
    for (auto _ : state) {
        // With an alpha of 0x80, about half, every pixel must be read and mixed, not just
        // overwritten.
        label.drawer.FillRectangle(label.area, MColor::FromARGB(0x802C2B29));
        benchmark::ClobberMemory();
    }
}
BENCHMARK(LabelAreaBlended);

void LabelMeasured(benchmark::State& state)
{
    const Label label;
    for (auto _ : state)
        benchmark::DoNotOptimize(MeasureTextExtent(label.font, label.text));
}
BENCHMARK(LabelMeasured);

} // namespace
