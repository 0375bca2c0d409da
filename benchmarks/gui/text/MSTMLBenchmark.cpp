/*
 * Measures the layout of marked-up text with a test drawer, at fixed widths. The help page and the
 * nested tables are parsed once and only measured in the loop, while the menu row is parsed again
 * in every pass. The width of the help page's plain words, taken straight from a font, gives a
 * figure to hold its layout against.
 */
#include "gui/text/MSTML.h"
#include "tests/support/gui/MTextTestDrawer.h"

#include <benchmark/benchmark.h>

// Laying out a help page again, beside one glyph look-up for each of its characters; and what nesting tables costs.

namespace {

constexpr int paragraphs = 40;
const MString sentence
    = u"Sets how far the gain of the band follows the level of the sound in it. Negative values make "
      u"loud passages softer, as a compressor does, and positive ones bring them further out. ";

MString MakeHelpPage()
{
    MString page = "<tagset name=name><b><cred></tagset>";
    for (int i = 0; i < paragraphs; ++i)
        page += MString("<p><name>Dynamics</name> ") + sentence + "<li>" + sentence + "</li>";
    return page;
}

void HelpPageLaidOut(benchmark::State& state)
{
    const MTextTestDrawer drawer;
    MSTML page(MakeHelpPage());
    for (auto _ : state)
        benchmark::DoNotOptimize(page.MeasureText(drawer, 480));
}
BENCHMARK(HelpPageLaidOut);

void HelpPageLookedUp(benchmark::State& state)
{
    const MFont font = LoadFixedFont();
    MString characters;
    // The same words as on the help page, without the tags, so the two times are for the same
    // text; the counter allows a cost per character.
    for (int i = 0; i < paragraphs; ++i)
        characters += MString("Dynamics ") + sentence + sentence;
    for (auto _ : state)
        benchmark::DoNotOptimize(font.GetTextWidth(characters));
    state.counters["characters"] = characters.Length();
}
BENCHMARK(HelpPageLookedUp);

void MenuRowParsedAndMeasured(benchmark::State& state)
{
    const MTextTestDrawer drawer;
    const MString row = u"<tr padding=0 cellspaces=0 height=100%><td valign=center width=MaxStdIconSizeX fillalpha=50 "
                        u"padding=3><img icon=save></td><td valign=center>Save the preset</td></tr>";
    for (auto _ : state)
        benchmark::DoNotOptimize(MSTML(row).MeasureText(drawer, 300));
}
BENCHMARK(MenuRowParsedAndMeasured);

void NestedTablesLaidOut(benchmark::State& state)
{
    const MTextTestDrawer drawer;
    MString markup;
    // The tags stay open, so each level lies in the cell of the one before and the sentence in the
    // innermost. If every level measured its content twice, 16 levels would measure the sentence
    // 65536 times, which the doubling arguments would show at once.
    for (int level = 0; level < state.range(0); ++level)
        markup += "<tr><td autosize=1>";
    MSTML tables(markup + sentence);
    for (auto _ : state)
        benchmark::DoNotOptimize(tables.MeasureText(drawer, 480));
}
BENCHMARK(NestedTablesLaidOut)->Arg(1)->Arg(2)->Arg(4)->Arg(8)->Arg(16);

} // namespace
