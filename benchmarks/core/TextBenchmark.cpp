/*
 * Compares MString, MList and Format with their counterparts in the standard library. The
 * templates run one body for both types, so a difference in time comes from the type alone.
 * Results go to DoNotOptimize, which keeps the compiler from dropping the work.
 */
#include "core/MList.h"
#include "core/text/MFormat.h"
#include "core/text/MString.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <string>
#include <vector>

namespace {

constexpr int itemCount = 1000;

template <typename Text>
void AppendCharacters(benchmark::State& state)
{
    for (auto _ : state) {
        Text text;
        for (int i = 0; i < itemCount; ++i)
            text += u'x';
        benchmark::DoNotOptimize(text);
    }
}
BENCHMARK(AppendCharacters<MString>);
BENCHMARK(AppendCharacters<std::u16string>);

template <typename Text>
void AppendTexts(benchmark::State& state)
{
    // Ten characters, so a pass builds a text of 10,000.
    const Text word(u"parameter ");
    for (auto _ : state) {
        Text text;
        for (int i = 0; i < itemCount; ++i)
            text += word;
        benchmark::DoNotOptimize(text);
    }
}
BENCHMARK(AppendTexts<MString>);
BENCHMARK(AppendTexts<std::u16string>);

template <typename Text>
void CopyText(benchmark::State& state)
{
    // These 23 characters are more than the common implementations of std::u16string keep inside
    // the object, so its copy has to allocate.
    const Text text(u"Equalizer band 1 - Gain");
    for (auto _ : state) {
        Text copy = text;
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(CopyText<MString>);
BENCHMARK(CopyText<std::u16string>);

// The two overloads give both lists one name to append by. They must stand before the templates
// that call them: for a std::vector<int>, the lookup at instantiation searches only namespace std.
void Add(MList<int>& list, int item)
{
    list.Add(item);
}
void Add(std::vector<int>& list, int item)
{
    list.push_back(item);
}

template <typename List>
void AppendItems(benchmark::State& state)
{
    for (auto _ : state) {
        List list;
        for (int i = 0; i < itemCount; ++i)
            Add(list, i);
        benchmark::DoNotOptimize(list);
    }
}
BENCHMARK(AppendItems<MList<int>>);
BENCHMARK(AppendItems<std::vector<int>>);

template <typename List>
void CopyList(benchmark::State& state)
{
    List list;
    for (int i = 0; i < itemCount; ++i)
        Add(list, i);
    for (auto _ : state) {
        List copy = list;
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(CopyList<MList<int>>);
BENCHMARK(CopyList<std::vector<int>>);

void FormatLevel(benchmark::State& state)
{
    double level = -12.345;
    for (auto _ : state) {
        // Makes the compiler take the level as unknown, so that it can't format a constant ahead
        // of time.
        benchmark::DoNotOptimize(level);
        benchmark::DoNotOptimize(Format("{0;.2} dB", level));
    }
}
BENCHMARK(FormatLevel);

void PrintLevel(benchmark::State& state)
{
    double level = -12.345;
    for (auto _ : state) {
        benchmark::DoNotOptimize(level);
        char text[64];
        // The length excludes the terminating zero. The nine characters here fit easily, and they
        // are widened to UTF-16 afterwards so that this ends with a 16-bit text too.
        const int length = std::snprintf(text, sizeof(text), "%.2f dB", level);
        benchmark::DoNotOptimize(std::u16string(text, text + length));
    }
}
BENCHMARK(PrintLevel);

} // namespace
