#pragma once

#include "core/text/MString.h"
#include "gui/draw/MTextFlags.h"
#include "values/geometry/MSize.h"

class MFont;

// Measures plain text: one font, broken at line feeds and wrapped at blanks. MDrawer::AlignedTextOut draws it so.

// A width that no text fills, and with which sums still don't overflow.
constexpr int unlimitedExtent = 1 << 28;

// The width of the widest line and the height of all lines; 0 by 0 for an empty text.
MSize MeasureTextExtent(
    const MFont& font, const MString& text, int width = unlimitedExtent, MTextFlags flags = MTextFlags::LeftTop);

// The least width at which no word is cut. With SingleLine the whole line counts as one word.
int MeasureWidestWord(const MFont& font, const MString& text, MTextFlags flags = MTextFlags::LeftTop);

// The least width at which the text fits into `height`; its unwrapped width when no width is enough.
int FindTextWidthForHeight(const MFont& font, const MString& text, int height, MTextFlags flags = MTextFlags::LeftTop);
