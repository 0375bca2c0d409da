#pragma once

#include "gui/edits/MEditView.h"
#include "gui/window/MControl.h"

class MButton;
class MKeyboardWindow;
class MMenu;
class MScrollBar;

// A field for plain text. It posts onNotify whenever the user has changed the text, and never for changes made by code.
//
//     MEdit& count = row.Add<MEdit>("count", "12", MEditOptions{ .filter = &MCharFilter::IntegerFilter });
//     count.onNotify.Connect(this, &MEditor::OnCount);
class MEdit : public MControl {
public:
    explicit MEdit(MControl* parent, MString name = {}, MString text = {}, MEditOptions editOptions = {});
    ~MEdit() override;

    // ---- Text and options (MEdit.cpp). Positions are clamped to the text.

    const MString& GetText() const { return buffer.GetText(); }
    // Replaces the text, keeping the cursor and clearing the selection. Setting the same text changes nothing.
    void SetText(const MString& text);

    int GetCursorPos() const { return buffer.GetCursor(); }
    void SetCursorPos(int position);
    MEditBuffer::Range GetSelection() const { return buffer.GetSelection(); }
    void SetSelection(int anchor, int end);
    void SelectAll();
    // Copies text, cursor and selection to another edit.
    void CopyTextTo(MEdit& other) const;

    const MEditOptions& GetEditOptions() const { return editOptions; }
    void SetEditOptions(MEditOptions newOptions); // a new maxLength cuts the text
    void SetMaxLength(int length);
    void SetCharFilter(const MCharFilter& filter);

    const MEditView& GetView() const { return view; }
    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return { true, editOptions.multiLine }; }
    MStdCursor GetCursor(MPoint) const override { return MStdCursor::IBeam; }

    // ---- What the user does (MEditInput.cpp). Failures of the clipboard are shown, and leave the text as it is.

    void Copy();
    void Cut();
    void Paste();
    void ShowKeyboard();

    // ---- State, description and help (MEditState.cpp)

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override; // sends onNotify at once
    void LoadFromXml(const MXMLElement& element) override;
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;

    // Enter in a single-line edit; without a handler the key goes to the window's default button.
    MEvent<MOnNotifyParams> onEnter;

protected:
    virtual MRect GetTextRectangle(const MRect& client) const;
    // Adds a flat button at the edit's right end, to the left of those already there.
    MButton& AddButton(MString name, MContentData content);

    bool OnEvent(const MSystemEvent& event) override;
    void OnTimer() override;
    void UpdateClientRectangle() override;
    void PaintWindowBitmap(MDrawer& drawer) override;
    void Paint(MDrawer& drawer) override;

private:
    using Selecting = MEditBuffer::Selecting;

    MScrollBar& AddScrollBar(MLayout& side, const char* name, MAxis orientation);
    MSize GetTextMargins() const;
    void ApplyOptions();
    void LayoutText();
    void AfterTextChange();
    void AfterCursorChange();
    void UpdateScrollBars();
    void OnScrollBar(const MOnNotifyParams&);
    void RestartCaret();

    bool OnMouse(const MSystemEvent& event);
    bool UsesKey(const MSystemEvent& event) const;
    void OnKeyDown(const MSystemEvent& event);
    void OnShortcut(MKey key);
    void OnCharacter(char16_t character);
    void MoveCursor(int position, Selecting selecting, std::optional<int> line = {});
    void MoveCursor(MEditView::Place place, Selecting selecting) { MoveCursor(place.position, selecting, place.line); }
    void Replace(MEditBuffer::Range range, const MString& inserted = {});
    bool CanCopy() const;
    bool CopySelection();

    void ShowContextMenu();
    void OnContextMenuClosed(const MOnNotifyParams&);
    void OnKeyboardButton(const MOnClickParams&) { ShowKeyboard(); }

    MEditOptions editOptions;
    MEditBuffer buffer;
    MEditView view{ *this, buffer, editOptions };
    bool blinking = false;
    bool caretShown = true; // the phase of the blinking
    bool selectingByMouse = false;
    char16_t typedHighSurrogate = 0;

    MScrollBar& verticalBar;
    MScrollBar& horizontalBar;
    MButton* keyboardButton = nullptr;
    std::unique_ptr<MMenu> contextMenu;
    std::unique_ptr<MKeyboardWindow> keyboardWindow;
};
