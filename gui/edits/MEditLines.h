#pragma once

#include "gui/edits/MEditBuffer.h"

#include <optional>
#include <vector>

class MFont;

// An edit's text split into lines. There is always at least one; the line feed or blank at a break belongs to no line.
class MEditLines {
public:
    using Line = MEditBuffer::Range;

    void SetSingle(const MString& text);
    // Breaks the text at line feeds and, given a width, wraps it to that.
    void Break(const MString& text, const MFont& font, std::optional<int> width);

    int Count() const { return static_cast<int>(lines.size()); }
    const Line& operator[](int index) const { return lines[index]; }
    // The index of the last line that starts at or before a position.
    int Find(int position) const;
    int GetWidestWidth() const { return widest; } // of lines that weren't wrapped

    // The width of a part of the text as it is drawn: control characters have none.
    static int Measure(const MString& text, const MFont& font, Line part);

private:
    void BreakAtLineFeeds(const MString& text, const MFont& font);
    void Wrap(const MString& text, const MFont& font, int width);

    std::vector<Line> lines = { {} };
    int widest = 0;
};
