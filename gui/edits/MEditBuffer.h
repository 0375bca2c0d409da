#pragma once

#include "core/text/MString.h"

// The text of an edit with its cursor and its selection. Whatever is asked of it, both stay inside the text, and never
// come between the halves of a surrogate pair.
class MEditBuffer {
public:
    struct Range {
        int start = 0;
        int end = 0; // the first character behind it

        int Length() const { return end - start; }
        bool IsEmpty() const { return start == end; }
        bool operator==(const Range&) const = default;
    };

    enum class Selecting { No, Yes };

    const MString& GetText() const { return text; }
    // The cursor stays, as far as the text reaches; the selection goes.
    void SetText(MString newText);
    void Truncate(int length);

    int GetCursor() const { return cursor; } // it stands before this character
    void SetCursor(int position) { cursor = Limit(position); } // the selection stays
    // As the user moves it: the selection follows, or goes.
    void MoveCursor(int position, Selecting selecting);
    int GetPositionBefore() const { return Limit(cursor - 1); }
    int GetPositionAfter() const;

    // Without a selection it is empty, and at the cursor.
    Range GetSelection() const;
    bool HasSelection() const { return anchor != end; }
    int GetAnchor() const { return anchor; }
    int GetSelectionEnd() const { return end; }
    void SetSelection(int newAnchor, int newEnd); // a negative end selects nothing
    void SelectWordAtCursor();

    // As much of the text goes in as the length allows, and the cursor behind it. False when nothing came or went.
    bool Replace(Range range, const MString& inserted, int maxLength = INT32_MAX);

private:
    int Limit(int position) const;

    MString text;
    int cursor = 0;
    int anchor = 0; // the end of the selection that stays when it is extended
    int end = 0;
};
