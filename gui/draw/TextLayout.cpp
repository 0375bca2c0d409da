/*
 * Measures plain text by running MLineBreaker over an MPlainTextCursor; no lines are stored, so
 * each call breaks the text anew.
 */
#include "gui/draw/TextLayout.h"

#include "gui/draw/MLineBreaker.h"
#include "gui/draw/MPlainTextCursor.h"

using PlainLines = MLineBreaker<MPlainTextCursor>;

MSize MeasureTextExtent(const MFont& font, const MString& text, int width, MTextFlags flags)
{
    return PlainLines({ font, text }, width, flags).MeasureLines();
}

int MeasureWidestWord(const MFont& font, const MString& text, MTextFlags flags)
{
    return PlainLines::MeasureWidestWord({ font, text }, flags);
}

int FindTextWidthForHeight(const MFont& font, const MString& text, int height, MTextFlags flags)
{
    int fitting = MeasureTextExtent(font, text).width;
    if (HasFlag(flags, MTextFlags::SingleLine))
        return fitting;
    // Halves the gap between a fitting and a too narrow width. A fitting try counts with the width
    // its lines really fill: from 40 and 200 it tries 120, and if the lines fill 110, then 75.
    for (int narrow = MeasureWidestWord(font, text); fitting - narrow > 1;) {
        const int middle = (narrow + fitting) / 2;
        const MSize size = MeasureTextExtent(font, text, middle);
        if (size.height <= height)
            fitting = size.width;
        else
            narrow = middle;
    }
    return fitting;
}
