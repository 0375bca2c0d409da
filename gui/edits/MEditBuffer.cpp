/*
 * Changes an edit's text while keeping the cursor and both ends of the selection at valid
 * positions. Positions from callers pass through Limit, which checks them against the current
 * text, so a method that changes the text does that first and then limits the cursor and the
 * selection again. Replace takes its range as it is, so that must already lie inside the text.
 */
#include "gui/edits/MEditBuffer.h"

#include "core/text/BaseLetter.h"
#include "core/text/Characters.h"
#include "core/text/MCharFilter.h"

#include <algorithm>

namespace {

// The nearest position at or before this one that cuts no character in two.
int LimitTo(const MString& text, int position)
{
    position = std::clamp(position, 0, text.Length());
    const bool inPair = position > 0 && position < text.Length() && IsHighSurrogate(text[position - 1])
        && IsLowSurrogate(text[position]);
    return position - inPair;
}

bool IsWordCharacter(char16_t character)
{
    return MCharFilter::AlphaStrictFilter.Accept(GetBaseLetter(character));
}

} // namespace

int MEditBuffer::Limit(int position) const
{
    return LimitTo(text, position);
}

void MEditBuffer::SetText(MString newText)
{
    text = std::move(newText);
    MoveCursor(cursor, Selecting::No);
}

void MEditBuffer::Truncate(int length)
{
    text = text.Mid(0, Limit(length));
    SetCursor(cursor);
    SetSelection(anchor, end);
}

void MEditBuffer::MoveCursor(int position, Selecting selecting)
{
    // Without a selection the anchor may be left over from earlier, so a new one starts at the old
    // cursor: going from 3 to 5 with Yes selects 3 to 5, and then going to 2 selects 2 to 3.
    if (!HasSelection())
        anchor = cursor;
    end = cursor = Limit(position);
    if (selecting == Selecting::No)
        anchor = cursor;
}

int MEditBuffer::GetPositionAfter() const
{
    // When one step would land inside a surrogate pair, Limit returns the cursor itself, and two
    // steps pass the pair.
    const int next = Limit(cursor + 1);
    return next > cursor ? next : Limit(cursor + 2);
}

MEditBuffer::Range MEditBuffer::GetSelection() const
{
    return HasSelection() ? Range{ std::min(anchor, end), std::max(anchor, end) } : Range{ cursor, cursor };
}

void MEditBuffer::SetSelection(int newAnchor, int newEnd)
{
    anchor = Limit(newAnchor);
    end = newEnd < 0 ? anchor : Limit(newEnd);
}

void MEditBuffer::SelectWordAtCursor()
{
    anchor = end = cursor;
    while (anchor > 0 && IsWordCharacter(text[anchor - 1]))
        --anchor;
    while (end < text.Length() && IsWordCharacter(text[end]))
        ++end;
}

bool MEditBuffer::Replace(Range range, const MString& inserted, int maxLength)
{
    // With 8 characters, 3 of them replaced, and a maximum of 10, the room is 10 - 5 = 5. A text
    // that is already too long gives a negative room, which LimitTo turns into 0, so deleting
    // still works.
    const int room = std::max(maxLength, 0) - (text.Length() - range.Length());
    const int count = LimitTo(inserted, room);
    if (count == 0 && range.IsEmpty())
        return false;

    // Build the result in a copy, so that nothing is lost when memory runs out.
    MString result = text;
    result.Delete(range.start, range.Length());
    result.Insert(range.start, inserted.Mid(0, count));
    text = std::move(result);
    MoveCursor(range.start + count, Selecting::No);
    return true;
}
