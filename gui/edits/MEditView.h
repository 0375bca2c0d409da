#pragma once

#include "gui/edits/MEditLines.h"
#include "gui/edits/MEditOptions.h"
#include "gui/style/StyleNames.h"
#include "values/geometry/MRect.h"

class MControl;
class MDrawer;

// Where the characters of an edit stand, which of them are in view, and their painting. Only Update reads the whole
// text. Points are in the control's coordinates.
class MEditView {
public:
    MEditView(const MControl& control, const MEditBuffer& buffer, const MEditOptions& options);

    // Lays the text out again. Call it after the text, the options, the font or the area have changed.
    void Update(const MRect& textArea);
    bool HasControlsFont() const;
    const MRect& GetArea() const { return area; }
    const MEditLines& GetLines() const { return lines; }
    int GetVisibleRows() const;
    int GetRoom() const { return area.width - GetCaretWidth(); } // the width for text; the caret has to fit after it

    // How far a multi-line edit is scrolled: x in pixels, y in lines.
    MPoint GetScroll() const { return scroll; }
    void SetScroll(MPoint newScroll);
    int GetFirstCharacter() const { return firstCharacter; } // the first one in view of a single-line edit
    void EnsureCursorVisible();

    // A place for the cursor. Where a word is wrapped, the end of one line and the start of the next are one position.
    struct Place {
        int position = 0;
        int line = 0;
    };
    // The cursor place before the character under a point.
    Place HitTest(MPoint point) const;
    // The place lineCount lines below the cursor (above, if negative), limited to the first and last line.
    Place FindBelowCursor(int lineCount) const;
    int GetCursorLine() const;
    void PreferLine(std::optional<int> line) { preferredLine = line; }
    MRect GetCaretRectangle() const;

    void Paint(MDrawer& drawer, bool withCaret) const;

private:
    const MFont& GetFont() const;
    int Measure(int start, int end) const { return MEditLines::Measure(shown, GetFont(), { start, end }); }
    int GetLineHeight() const;
    int GetCaretWidth() const;
    int FindStartThatFits(int end) const;

    MEditLines::Line GetScrolledLine(int index) const;
    MPoint GetOrigin(int index) const; // where the scrolled line is drawn
    Place FindInLine(int index, int x) const;

    void PaintHint(MDrawer& drawer) const;
    void PaintLine(MDrawer& drawer, int index) const;

    const MControl& control;
    const MEditBuffer& buffer;
    const MEditOptions& options;

    MString shown; // the text as it is drawn, masked for a secret; always of the same length
    MStdFont font = MStdFont::Normal;
    MRect area;
    MEditLines lines;
    MPoint scroll; // stays 0 in a single-line edit
    int firstCharacter = 0; // stays 0 in a multi-line edit
    std::optional<int> preferredLine;
};
