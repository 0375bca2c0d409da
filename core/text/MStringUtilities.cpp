/*
 * Searches, replaces, splits, trims and filters texts. ReplaceAll and SplitByString walk through
 * the matches of FindNoCase, going on behind each one, while Split looks for a single character
 * with Find. Both splits add to the given list without clearing it.
 */
#include "core/text/Characters.h"
#include "core/text/MCharFilter.h"
#include "core/text/MString.h"
#include "core/text/MStringList.h"

namespace {

// Adds the text from `start` to the end, unless that is empty: a separator at the very end starts no piece.
void AddRest(const MString& text, int start, MStringList& pieces)
{
    if (start < text.Length())
        pieces.Add(text.Mid(start));
}

} // namespace

int MString::FindNoCase(const MString& needle, int start) const
{
    // Finding nothing for an empty needle also keeps ReplaceAll and SplitByString from matching
    // forever at one place.
    if (needle.IsEmpty() || start < 0)
        return -1;
    const MString lowered = needle.ToLower();
    const auto matches = [&](int at) {
        for (int i = 0; i < lowered.length; ++i)
            if (ToLowerASCII((*this)[at + i]) != lowered[i])
                return false;
        return true;
    };
    // A needle longer than the text makes the bound negative, so the loop doesn't run.
    for (int at = start; at <= length - lowered.length; ++at)
        if (matches(at))
            return at;
    return -1;
}

int MString::ReplaceAll(const MString& text, const MString& replacement)
{
    int replaced = 0;
    MString result;
    int start = 0;
    for (int at = FindNoCase(text); at >= 0; at = FindNoCase(text, start)) {
        result += Mid(start, at - start);
        result += replacement;
        // Matches don't overlap: replacing "aa" in "aaa" replaces once and keeps the last "a".
        start = at + text.length;
        ++replaced;
    }
    if (replaced)
        *this = result + Mid(start);
    return replaced;
}

void MString::Split(char16_t separator, MStringList& pieces) const
{
    int start = 0;
    // Only separators at the start are skipped as a group; ",,a,,b," gives "a", an empty piece and
    // "b".
    while (start < length && (*this)[start] == separator)
        ++start;
    for (int at = Find(separator, start); at >= 0; at = Find(separator, start)) {
        pieces.Add(Mid(start, at - start));
        start = at + 1;
    }
    AddRest(*this, start, pieces);
}

// Unlike Split, this keeps an empty piece for a separator at the start.
void MString::SplitByString(const MString& separator, MStringList& pieces) const
{
    int start = 0;
    for (int at = FindNoCase(separator); at >= 0; at = FindNoCase(separator, start)) {
        pieces.Add(Mid(start, at - start));
        start = at + separator.length;
    }
    AddRest(*this, start, pieces);
}

void MString::Trim()
{
    int end = length;
    while (end > 0 && IsBlank((*this)[end - 1]))
        --end;
    if (end == 0)
        return Clear();
    // Cutting the end first leaves TrimLeft fewer characters to move. Without blanks at the end,
    // Delete returns at once.
    Delete(end, length - end);
    TrimLeft();
}

void MString::TrimLeft()
{
    int start = 0;
    while (start < length && IsBlank((*this)[start]))
        ++start;
    Delete(0, start);
}

void MString::Filter(const MCharFilter& filter)
{
    MString kept;
    for (int i = 0; i < length; ++i)
        if (filter.Accept((*this)[i]))
            kept += (*this)[i];
    *this = kept;
}
