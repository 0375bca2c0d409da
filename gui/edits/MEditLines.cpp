/*
 * Splits a text into ranges of positions, one for each line, by line feeds alone or also by width.
 * The ranges are sorted by their start, which Find needs for its binary search. They refer to the
 * text they were made from, so they must be made again when it changes.
 */
#include "gui/edits/MEditLines.h"

#include "core/text/Characters.h"
#include "gui/draw/MFont.h"
#include "gui/draw/TextLayout.h"

#include <algorithm>

void MEditLines::SetSingle(const MString& text)
{
    // Line feeds don't count here: the whole text is one line.
    lines = { { 0, text.Length() } };
    widest = 0;
}

void MEditLines::Break(const MString& text, const MFont& font, std::optional<int> width)
{
    MEditLines broken; // built separately, so that a line is left when memory runs out
    broken.lines.clear();
    if (width)
        broken.Wrap(text, font, *width);
    else
        broken.BreakAtLineFeeds(text, font);
    *this = std::move(broken);
}

void MEditLines::BreakAtLineFeeds(const MString& text, const MFont& font)
{
    // The <= gives an empty last line to an empty text and to one that ends in a line feed: "a\n"
    // becomes 0 to 1 and 2 to 2.
    for (int start = 0; start <= text.Length(); start = lines.back().end + 1) {
        const int lineFeed = text.Find(u'\n', start);
        lines.push_back({ start, lineFeed >= 0 ? lineFeed : text.Length() });
        widest = std::max(widest, Measure(text, font, lines.back()));
    }
}

void MEditLines::Wrap(const MString& text, const MFont& font, int width)
{
    int start = 0;
    while (start < text.Length()) {
        const MFont::Fit fit = font.FindWrapPoint(text, width, start);
        // Taking at least one character also keeps the loop from standing still.
        int next = start + std::max(fit.count, 1); // what is wider than a line gets one of its own
        // Don't cut a surrogate pair. Step back if something is left on the line, otherwise take
        // the whole pair.
        if (next < text.Length() && IsLowSurrogate(text[next]))
            next += fit.count > 1 ? -1 : 1;
        const char16_t last = text[next - 1];
        // A text that ends in a line feed, or in a blank that no longer fits, isn't finished here:
        // it gets an empty last line, where the cursor can stand.
        const bool isRest = next == text.Length() && last != u'\n'
            && (!IsBreakCharacter(last) || Measure(text, font, { start, next }) <= width);
        if (isRest)
            break;
        lines.push_back({ start, next - IsBreakCharacter(last) });
        start = next;
    }
    lines.push_back({ start, text.Length() });
}

int MEditLines::Find(int position) const
{
    const auto behind
        = std::partition_point(lines.begin(), lines.end(), [&](const Line& line) { return line.start <= position; });
    return std::max(0, static_cast<int>(behind - lines.begin()) - 1);
}

int MEditLines::Measure(const MString& text, const MFont& font, Line part)
{
    int width = 0;
    // Stopping at unlimitedExtent bounds the sum, and the time spent on a very long text.
    for (int i = part.start; i < std::min(part.end, text.Length()) && width < unlimitedExtent; ++i)
        width += font.GetUnit(text[i]).advance;
    return width;
}
