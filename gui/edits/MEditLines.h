#pragma once

#include "gui/edits/MEditBuffer.h"

#include <optional>
#include <vector>

class MFont;

// A text as the lines of an edit. There is always one, and the line feed or blank at which one ends belongs to none.
class MEditLines {
public:
    using Line = MEditBuffer::Range;

    void SetSingle(const MString& text);
    // At line feeds, and where there is a width, wherever that is used up.
    void Break(const MString& text, const MFont& font, std::optional<int> width);

    int Count() const { return static_cast<int>(lines.size()); }
    const Line& operator[](int index) const { return lines[index]; }
    // The last one that starts at or before a position.
    int Find(int position) const;
    int GetWidestWidth() const { return widest; } // of lines that weren't wrapped

    // As it is drawn: control characters have no width.
    static int Measure(const MString& text, const MFont& font, Line part);

private:
    void BreakAtLineFeeds(const MString& text, const MFont& font);
    void Wrap(const MString& text, const MFont& font, int width);

    std::vector<Line> lines = { {} };
    int widest = 0;
};
