#pragma once

#include "gui/draw/MTextFlags.h"
#include "gui/draw/MTextUnit.h"
#include "gui/draw/TextLayout.h"

#include <algorithm>

// Breaks a text into lines of a width and places their characters, for plain and for styled text. It stores no lines
// and allocates nothing.
//
// A Cursor is a cheap value that stands at a place in the text: `bool IsEnd()`, `MTextUnit Get()`, `void Next()`.
template <typename Cursor>
class MLineBreaker {
public:
    struct Line {
        int count = 0; // units in the line, without the one at which it was broken
        int spaces = 0; // how many of those are spaces
        int width = 0;
        int ascent = 0;
        int height = 0;
    };

    MLineBreaker(const Cursor& text, int width, MTextFlags flags)
        : start(text)
        , next(text)
        , width(std::clamp(width, 0, unlimitedExtent))
        , flags(flags)
    {
    }

    // Advances to the next line, or at first to the first. False at the end, and when not even one unit fits.
    bool NextLine()
    {
        if (next.IsEnd() || (ending != Ending::None && IsSingleLine()))
            return false;
        start = next;
        BreakLine();
        return line.count > 0 || ending != Ending::InWord;
    }
    const Line& GetLine() const { return line; }

    // Calls visit(cursor, x, advance) for every shown unit of the line; x counts from the left edge of the width.
    template <typename Visit>
    void PlaceLine(Visit&& visit) const
    {
        // A justified line hands its spare pixels to all units alike, and what doesn't divide to the spaces.
        const bool spread
            = HasFlag(flags, MTextFlags::Justify) && (ending == Ending::AtBlank || ending == Ending::InWord);
        const int spare = spread && !IsSingleLine() ? width - line.width : 0;
        const int gaps = ending == Ending::InWord ? line.count - 1 : line.count;
        const int gap = gaps > 0 ? spare / gaps : 0;
        int remainder = spare - gaps * gap;
        int spaces = line.spaces;

        int x = GetIndent();
        Cursor cursor = start;
        for (int i = 0; i < line.count; ++i, cursor.Next()) {
            const MTextUnit unit = cursor.Get();
            if (!IsShownCharacter(unit.character))
                continue;
            const int share = unit.IsSpace() ? remainder / spaces-- : 0;
            remainder -= share;
            visit(cursor, x, unit.advance + gap + share);
            x += unit.advance + gap + share;
        }
    }

    // The widest of the lines that are still to come, and the height of them all.
    MSize MeasureLines()
    {
        MSize size;
        while (size.height < unlimitedExtent && NextLine())
            size = { std::max(size.width, line.width), size.height + line.height };
        return size;
    }

    // The least width at which no word is cut. With SingleLine the whole line counts as one word.
    static int MeasureWidestWord(Cursor cursor, MTextFlags flags)
    {
        if (HasFlag(flags, MTextFlags::SingleLine))
            return MLineBreaker(cursor, unlimitedExtent, flags).MeasureLines().width;
        int widest = 0;
        for (int word = 0; !cursor.IsEnd(); cursor.Next()) {
            const MTextUnit unit = cursor.Get();
            word = IsBreakCharacter(unit.character) ? 0 : std::min(word + unit.advance, unlimitedExtent);
            widest = std::max(widest, word);
        }
        return widest;
    }

private:
    enum class Ending { None, TextEnd, LineFeed, AtBlank, InWord };

    bool IsSingleLine() const { return HasFlag(flags, MTextFlags::SingleLine); }

    void BreakLine()
    {
        const int limit = IsSingleLine() ? unlimitedExtent : width;
        Line read;
        ending = Ending::InWord;
        Cursor cursor = next;
        for (; !cursor.IsEnd(); cursor.Next()) {
            const MTextUnit unit = cursor.Get();
            read.ascent = std::max(read.ascent, unit.ascent);
            read.height = std::max(read.height, unit.height);
            if (IsBreakCharacter(unit.character)) {
                // Remember this break opportunity: the line ends here unless a later one fits.
                line = read;
                next = cursor;
                ending = unit.character == u'\n' ? Ending::LineFeed : Ending::AtBlank;
                if (ending == Ending::LineFeed)
                    break;
                read.spaces += unit.IsSpace();
            }
            if (read.width + unit.advance > limit)
                break;
            read.width += unit.advance;
            ++read.count;
        }

        if (cursor.IsEnd())
            ending = Ending::TextEnd;
        if (ending == Ending::AtBlank || ending == Ending::LineFeed) {
            next.Next();
        } else {
            line = read;
            next = cursor;
        }
    }

    int GetIndent() const
    {
        switch (flags & MTextFlags::Justify) {
        case MTextFlags::Center:
            return (width - line.width + 1) >> 1;
        case MTextFlags::Right:
            return width - line.width;
        default:
            return 0;
        }
    }

    Cursor start; // of the line
    Cursor next;
    int width;
    MTextFlags flags;
    Line line;
    Ending ending = Ending::None;
};
