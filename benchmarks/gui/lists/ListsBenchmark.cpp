/*
 * Measures what it costs to bring up a menu of 200 rows and to scroll a list whose rows have their
 * own heights, both on a desktop in memory. Each has a partner that only blends one rectangle of
 * the same size, so the difference shows what goes into anything but covering pixels. The partners
 * share one loop and report how many pixels they fill.
 */
#include "core/text/MFormat.h"
#include "gui/lists/MListBox.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/MWindow.h"
#include "gui/window/memory/MMemoryDesktop.h"

#include <benchmark/benchmark.h>

// Opening a long menu and scrolling a long list, each until it is on the screen; beside them, one blend over as many
// pixels as they cover.

namespace {

constexpr MSize listSize = { 600, 400 };

MString NamePreset(int number)
{
    return Format(u"Warm vocal with some air {0}", number);
}

void FillMenu(MMenu& menu)
{
    for (int id = 0; id < 200; ++id)
        menu.AddItem(NamePreset(id), MStdIcon::Load, id);
}

void BlendOver(benchmark::State& state, MSize size)
{
    MBitmap surface(size, MBitmap::Kind::Surface);
    MDrawerToMBitmap drawer(surface);
    for (auto _ : state) {
        drawer.FillRectangle(surface.GetRect(), MColor::FromRGB(0xF8D08A).WithAlpha(128));
        benchmark::ClobberMemory();
    }
    state.counters["pixels"] = size.width * size.height;
}

void MenuOf200BuiltAndOpened(benchmark::State& state)
{
    MMemoryDesktop desktop;
    for (auto _ : state) {
        // The menu is made, filled and destroyed within the pass, so all of that is in the time;
        // only the desktop is kept.
        MMenu menu;
        FillMenu(menu);
        menu.ShowModeless(nullptr);
        desktop.Settle();
    }
}
BENCHMARK(MenuOf200BuiltAndOpened)->Unit(benchmark::kMicrosecond);

void MenuOf200PixelsBlended(benchmark::State& state)
{
    MMemoryDesktop desktop;
    MMenu menu;
    FillMenu(menu);
    // Opened once, outside the timed loop, just to learn how large the menu is.
    menu.ShowModeless(nullptr);
    BlendOver(state, menu.GetSize());
}
BENCHMARK(MenuOf200PixelsBlended)->Unit(benchmark::kMicrosecond);

// The length of the list must not matter.
void OwnHeightsScrolled(benchmark::State& state)
{
    const int count = static_cast<int>(state.range(0));
    MMemoryDesktop desktop;
    MWindow window({}, { .size = listSize });
    auto& list = window.AddClient<MListBox>();
    list.listOptions = { .itemHeight = MListOptions::ownHeights, .columnCount = 2 };
    for (int index = 0; index < count; ++index)
        list.AddNewItem(MContentData::FromStml(NamePreset(index) + (index % 3 == 0 ? "<p><s>For the lead</s>" : "")));
    desktop.Open(window);

    int first = 0;
    for (auto _ : state) {
        // With 100 rows the first pass shows row 1, the 49th row 49 and the 50th row 0 again, so
        // no pass repeats the row before it. The count has to stay above 50, or the divisor is
        // zero or negative.
        list.SetFirstVisibleRow(++first % (count - 50));
        desktop.Settle();
    }
    state.counters["rows"] = list.GetRows().GetVisibleCount();
}
BENCHMARK(OwnHeightsScrolled)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

void OwnHeightsPixelsBlended(benchmark::State& state)
{
    BlendOver(state, listSize);
}
BENCHMARK(OwnHeightsPixelsBlended)->Unit(benchmark::kMicrosecond);

} // namespace
