/*
 * Joins a text buffer, a view that lays out and paints its text, two scroll bars and an optional
 * keyboard button into an edit field. A change goes to the buffer or the options first; LayoutText
 * then updates the view, the bars and the screen, and AfterCursorChange scrolls to the cursor and
 * restarts the caret. The scroll position is the view's: UpdateScrollBars copies it to the bars,
 * and OnScrollBar carries a moved bar's position back.
 */
#include "gui/edits/MEdit.h"

#include "gui/controls/MButton.h"
#include "gui/controls/MScrollBar.h"
#include "gui/draw/MFont.h"
#include "gui/edits/KeySymbols.h"
#include "gui/edits/MKeyboardWindow.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MStyle.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

// The time for which the caret is shown or hidden, so a full blink takes 400 ms.
constexpr int blinkInterval = 200; // milliseconds

} // namespace

MEdit::MEdit(MControl* parent, MString name, MString text, MEditOptions newOptions)
    : MControl(parent, std::move(name))
    , editOptions(std::move(newOptions))
    , verticalBar(AddScrollBar(AddLayout<MLayoutRight>(), "VScrollBar", MAxis::Vertical))
    , horizontalBar(AddScrollBar(AddLayout<MLayoutBottom>(), "HScrollBar", MAxis::Horizontal))
{
    options.stateLook = true;
    layout.ratio.y = 0;
    SetControlType(MControlType::Edit);
    ApplyStyleDefaultSize();
    // Goes straight to the buffer, as ApplyOptions ends with the layout that SetText would do.
    buffer.SetText(std::move(text));
    ApplyOptions();
}

MEdit::~MEdit() = default;

MScrollBar& MEdit::AddScrollBar(MLayout& side, const char* name, MAxis orientation)
{
    MScrollBar& bar = side.Add<MScrollBar>(name, orientation);
    bar.options.enableSaveState = false; // its range follows from the text
    bar.onNotify.Connect(this, &MEdit::OnScrollBar);
    return bar;
}

MButton& MEdit::AddButton(MString name, MContentData content)
{
    MLayout& side = AddLayout<MLayoutRight>();
    side.fixedSpacing = 0; // the text has its own margin
    MButton& button = side.Add<MButton>(std::move(name), std::move(content));
    button.BlendIntoParent();
    button.ApplyStyleDefaultSize();
    button.layout.minimalClientSize = { 23, 17 };
    return button;
}

void MEdit::SetText(const MString& text)
{
    // An equal text leaves the buffer and the view alone. BindText counts on this: each key stores
    // the text, and the stored text comes back here.
    if (text == GetText())
        return;
    buffer.SetText(text);
    view.PreferLine({});
    LayoutText();
}

void MEdit::SetCursorPos(int position)
{
    buffer.SetCursor(position);
    view.PreferLine({});
    AfterCursorChange();
}

void MEdit::SetSelection(int anchor, int end)
{
    // Only repaints: unlike SetCursorPos, it neither scrolls to the cursor nor restarts the caret.
    buffer.SetSelection(anchor, end);
    Invalidate();
}

void MEdit::SelectAll()
{
    SetSelection(0, GetText().Length());
    SetCursorPos(GetText().Length());
}

void MEdit::CopyTextTo(MEdit& other) const
{
    // Takes over the whole buffer, not just its text, so the other field has to be laid out and
    // scrolled anew.
    other.buffer = buffer;
    other.AfterTextChange();
}

void MEdit::SetEditOptions(MEditOptions newOptions)
{
    // Compared before the new options replace the old ones. The shortened text is laid out by
    // ApplyOptions.
    if (newOptions.maxLength != editOptions.maxLength)
        buffer.Truncate(newOptions.maxLength);
    editOptions = std::move(newOptions);
    ApplyOptions();
}

void MEdit::SetMaxLength(int length)
{
    MEditOptions changed = editOptions;
    changed.maxLength = length;
    SetEditOptions(std::move(changed));
}

void MEdit::SetCharFilter(const MCharFilter& filter)
{
    // Only the address is kept, so the filter must outlive its use here. The text already in the
    // field is not filtered.
    editOptions.filter = &filter;
}

void MEdit::ApplyOptions()
{
    // Created when first wanted and then kept: switching the option off only hides the button, and
    // switching it on again adds no second one.
    if (editOptions.keyboardButton && keyboardButton == nullptr) {
        keyboardButton = &AddButton("Key", GetKeySymbolContent(MKeySymbol::Keyboard, GetStyle()));
        keyboardButton->onClick.Connect(this, &MEdit::OnKeyboardButton);
    }
    if (keyboardButton != nullptr) {
        keyboardButton->layout.ratio.y = editOptions.multiLine ? 0 : 100; // beside the first line
        keyboardButton->SetVisible(editOptions.keyboardButton && !editOptions.readOnly);
    }
    verticalBar.SetVisible(editOptions.multiLine);
    horizontalBar.SetVisible(editOptions.multiLine && !editOptions.wrapLines);
    LayoutText();
}

MSize MEdit::GetTextMargins() const
{
    return { ScaleX(3), editOptions.multiLine ? ScaleY(2) : 0 };
}

MRect MEdit::GetTextRectangle(const MRect& client) const
{
    return client.Shrunk(GetTextMargins().width, GetTextMargins().height);
}

MSize MEdit::GetContentSize()
{
    // A negative count becomes 0. Three rows of 16 pixels with a scaled margin of 2 give a height
    // of 52, or 48 on a single line, which has no vertical margin.
    const int rows = std::clamp(editOptions.preferredRows, 0, 1000);
    return { 0, rows * GetStyle().GetFont(GetFont()).GetLineHeight() + 2 * GetTextMargins().height };
}

void MEdit::UpdateClientRectangle()
{
    // Must come first, as LayoutText reads the client rectangle.
    MControl::UpdateClientRectangle();
    LayoutText();
}

void MEdit::LayoutText()
{
    // The bars take their ranges from the view, so it has to be updated before them.
    view.Update(GetTextRectangle(GetClientRect()));
    UpdateScrollBars();
    Invalidate();
}

void MEdit::AfterTextChange()
{
    view.PreferLine({});
    // The lines must be up to date before AfterCursorChange can scroll to the cursor in them.
    LayoutText();
    AfterCursorChange();
}

void MEdit::AfterCursorChange()
{
    view.EnsureCursorVisible();
    UpdateScrollBars();
    RestartCaret();
    Invalidate();
}

void MEdit::UpdateScrollBars()
{
    if (!editOptions.multiLine)
        return;
    const MEditLines& lines = view.GetLines();
    const MPoint scroll = view.GetScroll();
    // The maximum is the last index, not the count: 10 lines give rows 0 to 9.
    verticalBar.SetRange({ .maximum = lines.Count() - 1, .position = scroll.y, .pageSize = view.GetVisibleRows() });
    horizontalBar.SetRange({ .maximum = lines.GetWidestWidth() - 1, .position = scroll.x, .pageSize = view.GetRoom() });
}

void MEdit::OnScrollBar(const MOnNotifyParams&)
{
    view.SetScroll({ horizontalBar.GetPosition(), verticalBar.GetPosition() });
    Invalidate();
}

// Restarts the blinking, so that the caret is always visible while it moves.
void MEdit::RestartCaret()
{
    caretShown = true;
    blinking = IsFocusedControl() && GetTopLevel().IsVisible();
    SetTimer(blinking ? blinkInterval : 0);
}

// Flips the caret in an active window. In an inactive one it goes out at the next tick and stays
// out.
void MEdit::OnTimer()
{
    // The keys go to one window, so only one caret blinks.
    const bool wasShown = std::exchange(caretShown, !caretShown && GetTopLevel().IsActive());
    if (caretShown != wasShown)
        InvalidateRect(view.GetCaretRectangle());
}

// A white field invites typing, so one that is read-only is a plain shade.
void MEdit::PaintWindowBitmap(MDrawer& drawer)
{
    // Only a plain edit field without a caption type gets the shade; the others keep the look of
    // MControl.
    if (editOptions.readOnly && GetControlType() == MControlType::Edit && GetCaptionType() == MCaptionType::None)
        GetStyle().DrawFlatButton(drawer, MRect::OfSize(GetSize()), { .enabled = IsEnabled() });
    else
        MControl::PaintWindowBitmap(drawer);
}

void MEdit::Paint(MDrawer& drawer)
{
    // The lines were measured with another font than the control has now, so they are laid out
    // again before they are painted.
    if (!view.HasControlsFont())
        LayoutText();
    // Starts the blinking of a field that has gained the focus or become visible since the last
    // check.
    if (!blinking)
        RestartCaret();
    view.Paint(drawer, caretShown);
}
