#pragma once

#include "core/text/MString.h"

// The text of an edit with its cursor and its selection. Whatever is asked of it, both stay inside the text, and never
// come between the halves of a surrogate pair.
class MEditBuffer {
public:
    struct Range {
        int start = 0;
        int end = 0; // exclusive

        int Length() const { return end - start; }
        bool IsEmpty() const { return start == end; }
        bool operator==(const Range&) const = default;
    };

    enum class Selecting { No, Yes };

    const MString& GetText() const { return text; }
    // Replaces the text and clears the selection. The cursor stays, clamped to the new text.
    void SetText(MString newText);
    void Truncate(int length);

    int GetCursor() const { return cursor; } // the index of the character after the cursor
    void SetCursor(int position) { cursor = Limit(position); } // the selection stays
    // Moves the cursor as the user does: the selection is extended to it, or cleared.
    void MoveCursor(int position, Selecting selecting);
    int GetPositionBefore() const { return Limit(cursor - 1); }
    int GetPositionAfter() const;

    // The selected range; without a selection, an empty one at the cursor.
    Range GetSelection() const;
    bool HasSelection() const { return anchor != end; }
    int GetAnchor() const { return anchor; }
    int GetSelectionEnd() const { return end; }
    void SetSelection(int newAnchor, int newEnd); // a negative end selects nothing
    void SelectWordAtCursor();

    // Replaces a range by as much of `inserted` as maxLength allows, and puts the cursor after it. False when nothing
    // was inserted or deleted.
    bool Replace(Range range, const MString& inserted, int maxLength = INT32_MAX);

private:
    int Limit(int position) const;

    MString text;
    int cursor = 0;
    int anchor = 0; // the end of the selection that stays when it is extended
    int end = 0;
};
