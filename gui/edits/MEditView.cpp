/*
 * Works out where an edit's text appears, finds the position under a point, and paints. Update
 * takes over the control's font and the buffer's text, breaks it into lines and must run again
 * when text, options, font or area change, because the other methods rely on its results. The
 * cursor and the selection are read from the buffer at each call. Several lines scroll by
 * `scroll`, in pixels across and whole lines down, and a single line by `firstCharacter`, with the
 * one not in use kept at zero.
 */
#include "gui/edits/MEditView.h"

#include "gui/draw/MClipScope.h"
#include "gui/draw/MFont.h"
#include "gui/raster/Blend.h"
#include "gui/style/MStyle.h"
#include "gui/window/MControl.h"

namespace {

constexpr int hintAlpha = 120;
constexpr int unfocusedSelectionAlpha = 110;

// Replaces characters one for one, so that positions in the shown text and in the buffer are the
// same. A single line shows "ab\nc" as "ab c".
MString GetShownText(MString text, const MEditOptions& options)
{
    const bool hidesLineFeeds = !options.multiLine && text.Find(u'\n') >= 0;
    if (text.IsEmpty() || (options.maskChar == 0 && !hidesLineFeeds))
        return text;
    for (char16_t& character : std::span(text.MakeWritable(), text.Length())) {
        // This comes first, so that in a masked single line a former line feed is masked too. In
        // several lines it stays, as the text must still break there.
        if (character == u'\n' && hidesLineFeeds)
            character = u' ';
        if (character != u'\n' && options.maskChar != 0)
            character = options.maskChar;
    }
    return text;
}

} // namespace

MEditView::MEditView(const MControl& control, const MEditBuffer& buffer, const MEditOptions& options)
    : control(control)
    , buffer(buffer)
    , options(options)
{
}

void MEditView::Update(const MRect& textArea)
{
    area = textArea;
    font = control.GetFont();
    MString text = GetShownText(buffer.GetText(), options);
    if (!options.multiLine)
        lines.SetSingle(text);
    else
        lines.Break(text, GetFont(), options.wrapLines && area.width > 0 ? std::optional(GetRoom()) : std::nullopt);
    // Stored only after the lines are made, so that text and lines still match if breaking fails.
    shown = std::move(text);

    if (options.multiLine) {
        firstCharacter = 0;
        // The new text may have fewer lines, so the old offset is clamped again.
        SetScroll(scroll);
    } else {
        scroll = {};
        EnsureCursorVisible();
    }
}

bool MEditView::HasControlsFont() const
{
    // Compares the font of the last Update with the present one. When they differ, the measured
    // lines are out of date.
    return font == control.GetFont();
}

const MFont& MEditView::GetFont() const
{
    return control.GetStyle().GetFont(font);
}

int MEditView::GetLineHeight() const
{
    // At least 1, because the height is used as a divisor.
    return std::max(1, GetFont().GetLineHeight());
}

int MEditView::GetCaretWidth() const
{
    return std::max(1, control.ScaleX(1));
}

int MEditView::GetVisibleRows() const
{
    return std::max(1, area.height / GetLineHeight());
}

// Clamps the scroll offset, so that no room stays empty while there is text to fill it.
void MEditView::SetScroll(MPoint newScroll)
{
    // With 10 lines and 4 visible rows, y is at most 6. When everything fits the limit is
    // negative, and the outer max makes it 0. Wrapped text has a widest width of 0 and so never
    // scrolls sideways.
    scroll = { std::max(0, std::min(newScroll.x, area.width > 0 ? lines.GetWidestWidth() - GetRoom() : 0)),
        std::max(0, std::min(newScroll.y, lines.Count() - GetVisibleRows())) };
}

// Backwards, so that it costs what is in view, however long the text is.
int MEditView::FindStartThatFits(int end) const
{
    const MFont& measuring = GetFont();
    int start = std::min(end, shown.Length());
    for (int room = GetRoom(); start > 0; --start)
        if ((room -= measuring.GetUnit(shown[start - 1]).advance) < 0)
            break;
    return start;
}

void MEditView::EnsureCursorVisible()
{
    const int cursor = buffer.GetCursor();
    if (!options.multiLine) {
        const int last = area.width > 0 ? FindStartThatFits(shown.Length()) : 0;
        // Scrolls as little as possible: back to a cursor left of the view, or forward until one
        // on the right fits. `last` keeps the right side filled. With characters 10 wide, a room
        // of 35, 20 characters and the cursor at 12, a first character of 2 becomes 9.
        firstCharacter = std::min(last, std::max(FindStartThatFits(cursor), std::min(firstCharacter, cursor)));
        return;
    }
    const int line = GetCursorLine();
    const int x = Measure(lines[line].start, cursor);
    SetScroll(
        { std::max(x - GetRoom(), std::min(scroll.x, x)), std::clamp(scroll.y, line - GetVisibleRows() + 1, line) });
}

int MEditView::GetCursorLine() const
{
    const int cursor = buffer.GetCursor();
    const int line = lines.Find(cursor);
    return line > 0 && preferredLine == line - 1 && lines[line - 1].end == cursor ? line - 1 : line;
}

MEditLines::Line MEditView::GetScrolledLine(int index) const
{
    return { lines[index].start + firstCharacter, lines[index].end };
}

MPoint MEditView::GetOrigin(int index) const
{
    MPoint origin = area.Position();
    if (options.multiLine)
        origin = origin + MPoint{ -scroll.x, (index - scroll.y) * GetLineHeight() };
    else
        origin.y += std::max(0, area.height - GetLineHeight()) / 2;

    if (options.centerText) {
        const MEditLines::Line line = lines[index];
        const MFont::Fit fit = GetFont().CountFittingChars(shown, GetRoom(), line.start);
        // Only a line that fits completely is centred: one 40 wide in an area of 100 moves by 30.
        // A longer one starts at the left, so that scrolling can reach all of it.
        if (fit.count >= line.Length())
            origin.x += (area.width - Measure(line.start, line.end)) / 2;
    }
    return origin;
}

MEditView::Place MEditView::FindInLine(int index, int x) const
{
    const MEditLines::Line line = GetScrolledLine(index);
    const MFont& measuring = GetFont();
    int distance = x - GetOrigin(index).x;
    int position = line.start;
    if (distance >= 0)
        position += std::min(line.Length(), measuring.CountFittingChars(shown, distance, line.start).count);
    // Goes back into the hidden part, so that dragging to the left of a single line scrolls it.
    // With characters 10 wide and the first shown one at 5, a point 15 to the left gives position
    // 3.
    while (distance < 0 && position > lines[index].start) // what is scrolled out of a single line
        distance += measuring.GetUnit(shown[--position]).advance;
    return { position, index };
}

MEditView::Place MEditView::HitTest(MPoint point) const
{
    const int y = point.y - area.top;
    // Division rounds towards zero, so points above the area need their own formula. With a height
    // of 20, y from -1 to -20 gives row -1, and -21 gives -2.
    const int row = y >= 0 ? y / GetLineHeight() : (y + 1) / GetLineHeight() - 1;
    return FindInLine(std::clamp(scroll.y + row, 0, lines.Count() - 1), point.x);
}

MEditView::Place MEditView::FindBelowCursor(int lineCount) const
{
    const int line = GetCursorLine();
    const int target = std::clamp(line + lineCount, 0, lines.Count() - 1);
    // In the first or last line the cursor stays exactly where it is, instead of being looked up
    // again by its x.
    return target == line ? Place{ buffer.GetCursor(), line } : FindInLine(target, GetCaretRectangle().left);
}

MRect MEditView::GetCaretRectangle() const
{
    const int line = GetCursorLine();
    const MPoint corner = GetOrigin(line) + MPoint{ Measure(GetScrolledLine(line).start, buffer.GetCursor()), 0 };
    return MRect::At(corner, { GetCaretWidth(), GetLineHeight() });
}

void MEditView::Paint(MDrawer& drawer, bool withCaret) const
{
    const MClipScope clip(drawer, area);
    const bool focused = drawer.GetState().focused;
    // The hint gives way as soon as the edit has the focus, even before anything is typed.
    if (shown.IsEmpty() && !focused)
        return PaintHint(drawer);

    const int end = std::min(lines.Count(), scroll.y + GetVisibleRows() + 1); // and the one that is cut off
    for (int index = scroll.y; index < end; ++index)
        PaintLine(drawer, index);
    if (focused && withCaret)
        drawer.FillRectangle(GetCaretRectangle(), drawer.GetColor(MStdColor::Text));
}

void MEditView::PaintHint(MDrawer& drawer) const
{
    const MTextFlags flags = (options.multiLine ? MTextFlags::LeftTop : MTextFlags::Caption)
        | (options.centerText ? MTextFlags::Center : MTextFlags::LeftTop);
    drawer.AlignedTextOut(drawer.GetFont(MStdFont::Italic), area, options.hintText, flags,
        Faded(drawer.GetColor(MStdColor::Text), hintAlpha));
}

void MEditView::PaintLine(MDrawer& drawer, int index) const
{
    // Only the characters that reach into the area.
    const int start = std::max(GetScrolledLine(index).start, FindInLine(index, area.left).position);
    // One more than what fits, to include the character that the right edge cuts through.
    const int end = std::min(lines[index].end, FindInLine(index, area.Right()).position + 1);
    // Moves the origin past the characters that were skipped on the left.
    const MPoint origin = GetOrigin(index) + MPoint{ Measure(GetScrolledLine(index).start, start), 0 };
    const auto getRectangle = [&](int from, int to) {
        return MRect{ origin.x + Measure(start, from), origin.y, Measure(from, to), GetLineHeight() };
    };

    const MEditBuffer::Range selection = buffer.GetSelection();
    const MColor highlight = drawer.GetColor(MStdColor::Highlight);
    // Clamping leaves the part of the selection in this piece: for 10 to 20, a selection of 15 to
    // 40 gives 15 to 20, and one of 25 to 30 a rectangle without width. It is filled before the
    // text is drawn, or it would cover it.
    drawer.FillRectangle(getRectangle(std::clamp(selection.start, start, end), std::clamp(selection.end, start, end)),
        drawer.GetState().focused ? highlight : Faded(highlight, unfocusedSelectionAlpha));
    drawer.AlignedTextOut(GetFont(), getRectangle(start, end), shown.Mid(start, end - start), MTextFlags::SingleLine,
        drawer.GetColor(MStdColor::Text));
}
