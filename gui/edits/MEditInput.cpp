/*
 * Turns keys, typed characters, mouse events and menu choices into cursor moves and text changes.
 * OnEvent sorts the events: a key must pass UsesKey before OnKeyDown acts on it, while typed text
 * comes separately to OnCharacter. Changes of the text end in MEdit::Replace, which refuses them
 * in a read-only edit, applies the maximum length, posts the notification and has the view
 * updated. Events that the edit doesn't consume go on to MControl.
 */
#include "gui/edits/MEdit.h"

#include "core/text/Characters.h"
#include "core/text/Translate.h"
#include "gui/controls/MScrollBar.h"
#include "gui/edits/MKeyboardWindow.h"
#include "gui/lists/MMenu.h"
#include "gui/window/MWindows.h"
#include "io/MClipboard.h"

namespace {

enum MenuId { copyId, pasteId, cutId, clearId };

constexpr char16_t rubout = 0x7F; // what Ctrl+Backspace types

// AltGr arrives as Ctrl with Alt, and types letters.
bool IsShortcut(const MSystemEvent& event)
{
    return event.input.control && !event.input.alt;
}

// Letters, digits, the number pad and punctuation.
bool MakesCharacter(MKey key)
{
    const auto isIn = [&](unsigned first, unsigned last) { return key >= MKey(first) && key <= MKey(last); };
    return isIn('A', 'Z') || isIn('0', '9') || isIn(0x60, 0x6F) || isIn(0xBA, 0xE2);
}

// Many number pads have only a comma. Dropping it would turn "1,5" into 15.
char16_t WithCommaAsPoint(char16_t character, const MCharFilter* filter)
{
    // The filter is compared by address, so this applies to FloatFilter itself and not to another
    // filter that accepts the same characters.
    return character == u',' && filter == &MCharFilter::FloatFilter ? u'.' : character;
}

// Cleans clipboard text by the rules of the edit. Characters are replaced before the filter sees
// them, so "1,5" arrives as "1.5" in an edit with FloatFilter, and a blank in a single-line edit
// must be acceptable as a space. The maximum length is applied later, by the buffer.
MString PrepareForPasting(const MString& text, const MEditOptions& options)
{
    MString prepared;
    prepared.Reserve(text.Length() + 1);
    for (int i = 0; i < text.Length(); ++i) {
        // Drop the carriage return of a Windows line end, which would be an invisible character.
        if (text[i] == u'\r' && i + 1 < text.Length() && text[i + 1] == u'\n')
            continue;
        const char16_t character
            = !options.multiLine && IsBlank(text[i]) ? u' ' : WithCommaAsPoint(text[i], options.filter);
        if (options.filter->Accept(character))
            prepared += character;
    }
    return prepared;
}

// Runs a clipboard operation and shows its error; false when it failed.
template <typename Body>
bool UseClipboard(MControl& user, Body&& body)
{
    try {
        body(MWindows::Get().GetClipboard());
        return true;
    } catch (const MException& error) {
        if (const auto showError = MWindows::Get().services.showError)
            showError(user, error.GetMessage()); // `user` may be destroyed meanwhile
        // After a false the caller must return without touching the edit, which may be gone.
        return false;
    }
}

} // namespace

bool MEdit::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        // An unused key leaves the switch and reaches MControl, which a plain Enter needs to get
        // to the default button.
        if (!UsesKey(event))
            break;
        if (event.type == MSystemEvent::KeyDown)
            OnKeyDown(event);
        return true;
    case MSystemEvent::Character:
        // The event counts as consumed even if OnCharacter rejects the character.
        OnCharacter(event.character);
        return true;
    case MSystemEvent::FocusGained:
    case MSystemEvent::FocusLost:
        RestartCaret();
        break;
    case MSystemEvent::Hidden: // it keeps the focus, and blinks again when it is next painted
        StopTimer();
        blinking = false;
        break;
    default:
        if (OnMouse(event))
            return true;
    }
    return MControl::OnEvent(event);
}

bool MEdit::OnMouse(const MSystemEvent& event)
{
    // The event has window coordinates and the view wants those of the control. As a lambda, this
    // runs only for the events that need a position.
    const auto hit = [&] { return view.HitTest(FromWindow(event.position)); };
    switch (event.type) {
    case MSystemEvent::LeftDown:
        selectingByMouse = true;
        // The cast relies on No being 0 and Yes being 1, so a click with Shift extends the
        // selection and one without starts anew.
        MoveCursor(hit(), Selecting(event.input.shift));
        return true;
    case MSystemEvent::LeftDoubleClick:
        selectingByMouse = false; // or a slight mouse move would undo the word selection
        MoveCursor(hit(), Selecting::No);
        buffer.SelectWordAtCursor();
        return true;
    case MSystemEvent::MouseMove:
        // Nothing resets selectingByMouse when the button is released, so the button's state is
        // checked as well. Otherwise moving the mouse after a click would go on selecting.
        if (selectingByMouse && IsPressed(MMouseButton::Left))
            MoveCursor(hit(), Selecting::Yes);
        return IsPressed(MMouseButton::Left);
    case MSystemEvent::MouseWheel:
        if (editOptions.multiLine)
            verticalBar.ScrollByWheel(event.wheelDelta);
        // A single-line edit has nothing to scroll by wheel, so it passes the event on.
        return editOptions.multiLine;
    case MSystemEvent::RightDown:
        return true;
    case MSystemEvent::RightUp:
        ShowContextMenu();
        return true;
    default:
        return false;
    }
}

// Whether the edit consumes a key. Press and release get the same answer, so that nobody else gets only one of them.
bool MEdit::UsesKey(const MSystemEvent& event) const
{
    const bool writable = !editOptions.readOnly;
    switch (event.key) {
    case MKey::Left:
    case MKey::Right:
    case MKey::Home:
    case MKey::End:
        return true;
    case MKey::Up:
    case MKey::Down:
    case MKey::PageUp:
    case MKey::PageDown:
        return editOptions.multiLine;
    case MKey::Backspace:
    case MKey::Delete:
    case MKey::Space:
        return writable;
    case MKey::Tab:
        return writable && IsShortcut(event);
    case MKey::Enter:
        // Refusing the key here, rather than ignoring it in OnKeyDown, is what lets the window's
        // default button have it.
        return writable && (editOptions.multiLine || onEnter.HasReceiver());
    default:
        // These two change nothing, so they also work in a read-only edit. Ctrl+V isn't listed: it
        // gets through as a letter key below, and so only when the edit is writable.
        if (IsShortcut(event) && (event.key == MKey('A') || (event.key == MKey('C') && editOptions.clipboardEnabled)))
            return true;
        return writable && MakesCharacter(event.key); // typing never sets off a shortcut
    }
}

// Carries out a key that UsesKey has let through. The line and the selection are taken before
// anything moves, since both depend on the cursor.
void MEdit::OnKeyDown(const MSystemEvent& event)
{
    const auto selecting = Selecting(event.input.shift);
    const MEditBuffer::Range selection = GetSelection();
    // An arrow key without Shift goes to the edge of the selection instead of one character on:
    // with 2 to 6 selected, Left goes to 2 and Right to 6.
    const bool collapses = buffer.HasSelection() && selecting == Selecting::No;
    const int line = view.GetCursorLine();
    switch (event.key) {
    case MKey::Left:
        return MoveCursor(collapses ? selection.start : buffer.GetPositionBefore(), selecting);
    case MKey::Right:
        return MoveCursor(collapses ? selection.end : buffer.GetPositionAfter(), selecting);
    case MKey::Home:
        return MoveCursor(view.GetLines()[line].start, selecting);
    case MKey::End:
        // Where a long word is wrapped, the end of a line is also the start of the next. Passing
        // the line keeps the caret at the end of this one. Home needs no such hint, as the start
        // of a line already belongs to that line.
        return MoveCursor(view.GetLines()[line].end, selecting, line);
    case MKey::Up:
        return MoveCursor(view.FindBelowCursor(-1), selecting);
    case MKey::Down:
        return MoveCursor(view.FindBelowCursor(1), selecting);
    case MKey::PageUp:
        return MoveCursor(view.FindBelowCursor(-view.GetVisibleRows()), selecting);
    case MKey::PageDown:
        return MoveCursor(view.FindBelowCursor(view.GetVisibleRows()), selecting);
    case MKey::Backspace:
        // Without a selection, selection.end is the cursor, so this deletes the character before
        // it, or both halves of a pair. At the start of the text the range is empty, and Replace
        // does nothing.
        return Replace({ selection.IsEmpty() ? buffer.GetPositionBefore() : selection.start, selection.end });
    case MKey::Delete:
        return Replace({ selection.start, selection.IsEmpty() ? buffer.GetPositionAfter() : selection.end });
    case MKey::Tab:
        return Replace(selection, "\t");
    case MKey::Enter:
        if (editOptions.multiLine)
            return Replace(selection, "\n");
        onEnter.Post({ .sender = this });
        return;
    default:
        // Letters and spaces without Ctrl also end up here and do nothing, because their text
        // comes as a Character event.
        if (IsShortcut(event))
            OnShortcut(event.key);
    }
}

void MEdit::OnShortcut(MKey key)
{
    if (key == MKey('A'))
        SelectAll();
    else if (key == MKey('C'))
        Copy();
    else if (key == MKey('V'))
        Paste();
}

void MEdit::OnCharacter(char16_t character)
{
    character = WithCommaAsPoint(character, editOptions.filter);
    // The halves of a pair arrive one after the other, and go in together or not at all.
    const char16_t firstHalf = std::exchange(typedHighSurrogate, IsHighSurrogate(character) ? character : 0);
    // Tab and Enter have been handled as keys by now, so accepting control characters as well
    // could insert them twice.
    if (editOptions.readOnly || character < u' ' || character == rubout || !editOptions.filter->Accept(character))
        return;
    if (IsLowSurrogate(character) && firstHalf != 0)
        Replace(GetSelection(), MString(firstHalf) + MString(character));
    else if (!IsLowSurrogate(character) && !IsHighSurrogate(character))
        Replace(GetSelection(), MString(character));
}

void MEdit::MoveCursor(int position, Selecting selecting, std::optional<int> line)
{
    buffer.MoveCursor(position, selecting);
    // An empty line is passed on too, so that a preference set by End doesn't outlast the next
    // move.
    view.PreferLine(line);
    AfterCursorChange();
}

// The way by which typing, pasting, cutting and clearing reach the buffer. When the buffer reports
// that nothing was inserted or deleted, no notification is posted.
void MEdit::Replace(MEditBuffer::Range range, const MString& inserted)
{
    if (editOptions.readOnly || !buffer.Replace(range, inserted, editOptions.maxLength))
        return;
    PostNotify();
    AfterTextChange();
}

bool MEdit::CanCopy() const
{
    // A masked text must not get out through the clipboard. Being read-only is no obstacle, since
    // copying leaves the text alone.
    return buffer.HasSelection() && editOptions.clipboardEnabled && editOptions.maskChar == 0;
}

bool MEdit::CopySelection()
{
    const MString selected = GetText().Mid(GetSelection().start, GetSelection().Length());
    return UseClipboard(*this, [&](MClipboard& clipboard) { clipboard.SetText(selected); });
}

void MEdit::Copy()
{
    if (CanCopy())
        CopySelection();
}

void MEdit::Cut()
{
    // If copying isn't allowed, as with a masked text, this only deletes the selection. If copying
    // was allowed but failed, the selection stays, so that the text isn't lost.
    if (!CanCopy() || CopySelection())
        Replace(GetSelection());
}

void MEdit::Paste()
{
    MString text;
    if (editOptions.clipboardEnabled && UseClipboard(*this, [&](MClipboard& clipboard) { text = clipboard.GetText(); }))
        Replace(GetSelection(), PrepareForPasting(text, editOptions));
}

void MEdit::ShowContextMenu()
{
    const bool writable = !editOptions.readOnly;
    // The menu is modeless and outlives this call, so a member holds it, and OnContextMenuClosed
    // reads the choice from it.
    contextMenu = std::make_unique<MMenu>();
    const auto add = [&](const char* text, MStdIcon icon, MenuId id, bool enabled) {
        contextMenu->AddItem(Translate(text), icon, id).enabled = enabled;
    };
    add("Copy", MStdIcon::ClipboardCopy, copyId, CanCopy());
    add("Paste", MStdIcon::ClipboardPaste, pasteId, writable && editOptions.clipboardEnabled);
    // This doesn't ask for CanCopy, because Cut still deletes when it can't copy.
    add("Cut", MStdIcon::Delete, cutId, writable && buffer.HasSelection());
    add("Clear", MStdIcon::Cancel, clearId, writable && !GetText().IsEmpty());
    contextMenu->onClose.Connect(this, &MEdit::OnContextMenuClosed);
    contextMenu->ShowModeless(this);
}

void MEdit::OnContextMenuClosed(const MOnNotifyParams&)
{
    switch (contextMenu->GetChosenId()) {
    case copyId:
        return Copy();
    case pasteId:
        return Paste();
    case cutId:
        return Cut();
    case clearId:
        // Clears the whole text, whatever is selected, and notifies like any other change by the
        // user.
        return Replace({ 0, GetText().Length() });
    }
}

void MEdit::ShowKeyboard()
{
    // A keyboard window that is already open holds text that this edit hasn't got yet, so keep it.
    if (keyboardWindow != nullptr && keyboardWindow->GetTopLevel().IsOpen())
        return keyboardWindow->Activate();
    keyboardWindow = std::make_unique<MKeyboardWindow>(*this);
    keyboardWindow->ShowModeless(this);
}
