#pragma once

#include "gui/edits/MEditLines.h"
#include "gui/edits/MEditOptions.h"
#include "gui/style/StyleNames.h"
#include "values/geometry/MRect.h"

class MControl;
class MDrawer;

// Where the characters of an edit stand, which of them are in view, and their painting. Only Update reads the whole
// text. Points are the control's.
class MEditView {
public:
    MEditView(const MControl& control, const MEditBuffer& buffer, const MEditOptions& options);

    // After the text, the options, the font or the area have changed.
    void Update(const MRect& textArea);
    bool HasControlsFont() const;
    const MRect& GetArea() const { return area; }
    const MEditLines& GetLines() const { return lines; }
    int GetVisibleRows() const;
    int GetRoom() const { return area.width - GetCaretWidth(); } // the caret has to fit behind the last character

    // y counts lines. x counts pixels, but characters in a single line.
    MPoint GetScroll() const { return scroll; }
    void SetScroll(MPoint newScroll);
    void EnsureCursorVisible();

    // A place for the cursor. Where a word is wrapped, the end of one line and the start of the next are one position.
    struct Place {
        int position = 0;
        int line = 0;
    };
    // Before the character under the point.
    Place HitTest(MPoint point) const;
    // That many lines below the cursor, as far as there are any.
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
    MPoint GetOrigin(int index) const; // of that
    Place FindInLine(int index, int x) const;

    void PaintHint(MDrawer& drawer) const;
    void PaintLine(MDrawer& drawer, int index) const;

    const MControl& control;
    const MEditBuffer& buffer;
    const MEditOptions& options;

    MString shown; // as long as the text
    MStdFont font = MStdFont::Normal;
    MRect area;
    MEditLines lines;
    MPoint scroll;
    std::optional<int> preferredLine;
};
