/*
 * Times an edit with a megabyte of text, as a single line, wrapped and unwrapped: replacing it all
 * by pasting, and typing or moving the caret in it. A Session holds the desktop, the window and
 * the edit, and puts the text on the clipboard once.
 */
#include "gui/draw/MFont.h"
#include "gui/edits/MEdit.h"
#include "gui/style/MStyle.h"
#include "gui/window/MWindow.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "io/MClipboard.h"

#include <benchmark/benchmark.h>

// Pasting a megabyte and working on in it, each with the picture that follows, beside measuring that text once.

namespace {

MString MakeMegabyte()
{
    MString text;
    // Starts with the short sentence, whose 21 characters end in a line break. Seven long ones of
    // 41 follow until the length is a multiple of 11 again, so lines repeat every 308 characters.
    // The text ends at 1,048,576 characters or slightly above.
    while (text.Length() < 1 << 20)
        text += text.Length() % 11 == 0 ? "Lower the threshold.\n" : "Lifts the air while the singer is quiet. ";
    return text;
}

struct Session {
    explicit Session(const MEditOptions& options)
        : edit(window.AddClient<MEdit>("edit", MString(), options))
    {
        edit.layout.ratio.y = 100;
        desktop.Open(window);
        desktop.GetWindows().GetClipboard().SetText(MakeMegabyte());
    }
    void Paste() { desktop.Press(MKey('V'), { .control = true }); }

    // Declared before the window, so it is destroyed after it; the edit is a client of that window
    // and comes last.
    MMemoryDesktop desktop;
    MWindow window{ {}, { .size = { 400, 300 } } };
    MEdit& edit;
};

void MegabytePasted(benchmark::State& state, const MEditOptions& options)
{
    Session session(options);
    for (auto _ : state) {
        // Makes the paste replace the text. Without it, the text would grow by a megabyte in each
        // pass.
        session.edit.SelectAll();
        session.Paste();
    }
}
BENCHMARK_CAPTURE(MegabytePasted, singleLine, {})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MegabytePasted, wrapped, { .multiLine = true })->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MegabytePasted, unwrapped, { .multiLine = true, .wrapLines = false })->Unit(benchmark::kMillisecond);

void KeyInMegabyte(benchmark::State& state, const MEditOptions& options, MKey key)
{
    Session session(options);
    // Pasted once before the loop, so only the keys are timed. Typed characters stay, but a few
    // more hardly change a megabyte.
    session.Paste();
    for (auto _ : state)
        session.desktop.Press(key);
}
BENCHMARK_CAPTURE(KeyInMegabyte, singleLineTyped, {}, MKey('A'))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(KeyInMegabyte, singleLineMoved, {}, MKey::Left)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(KeyInMegabyte, wrappedTyped, { .multiLine = true }, MKey('A'))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(KeyInMegabyte, wrappedMoved, { .multiLine = true }, MKey::Up)->Unit(benchmark::kMillisecond);

void MegabyteMeasured(benchmark::State& state)
{
    MMemoryDesktop desktop;
    const MFont& font = desktop.GetWindows().GetStyle().GetFont(MStdFont::Normal);
    const MString text = MakeMegabyte();
    for (auto _ : state)
        benchmark::DoNotOptimize(font.GetTextWidth(text));
}
BENCHMARK(MegabyteMeasured)->Unit(benchmark::kMillisecond);

} // namespace
