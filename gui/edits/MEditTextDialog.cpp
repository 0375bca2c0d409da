/*
 * Builds a dialog around one edit, with optional information, an on-screen keyboard and buttons,
 * and reports the text when it closes with OK. The constructor picks one of two arrangements, and
 * both set `editor`, which the rest of the class uses without checking. The edit holds the only
 * copy of the text, so GetText reads it from there.
 */
#include "gui/edits/MEditTextDialog.h"

#include "core/text/Translate.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MStatic.h"
#include "gui/edits/MKeyboardControl.h"
#include "gui/edits/MMultiLineEdit.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

MWindowSetup GetWindowSetup(const MEditTextDialog::Setup& setup)
{
    // The owner's work area is used if there is one, otherwise the system's. The dialog takes a
    // quarter of its width, so 480 of 1920.
    const MRect workArea
        = setup.owner != nullptr ? setup.owner->GetTopLevel().GetWorkArea() : MWindows::Get().GetSystem().GetWorkArea();
    return { .owner = setup.owner, .title = setup.title, .size = { workArea.width / 4, 1 } };
}

MEditOptions GetEditOptions(const MEditTextDialog::Setup& setup)
{
    return { .filter = setup.filter, .maskChar = setup.password ? u'\u25CF' : u'\0' };
}

} // namespace

MEditTextDialog::MEditTextDialog(const Setup& setup)
    : MWindow(setup.multiLine ? "EditDialogMultiLine" : "EditDialog", GetWindowSetup(setup))
{
    options.saveSubcontrolState = false;
    SetHelpText(Translate("<name><img icon=ok> button</name> accepts the text that you have entered."));
    if (setup.title.IsEmpty())
        SetCaptionType(MCaptionType::None);

    if (setup.multiLine)
        AddMultiLine(setup);
    else
        AddSingleLine(setup);
    std::vector<MDialogButton> buttons = { { "Ok", MButton::Kind::OK } };
    if (setup.withCancel)
        buttons.push_back({ "Cancel", MButton::Kind::Cancel });
    AddDialogButtons(*this, buttons);

    onClose.Connect(this, &MEditTextDialog::OnClosed);
    // The focus can be set only now, when one of the two functions above has made the edit.
    editor->SetFocus();
}

const MString& MEditTextDialog::GetText() const
{
    return editor->GetText();
}

void MEditTextDialog::AddSingleLine(const Setup& setup)
{
    // Without information AddInfo returns null, and the dialog has no client control.
    SetClientControl(AddInfo(setup.info));
    // The keyboard needs a reference to the edit, so the edit is made first and gets its place in
    // a layout after the keyboard.
    editor = &Add<MEdit>("Editor", setup.text, GetEditOptions(setup));
    editor->layout.border = { 0, ScaleY(5) };
    editor->SelectAll();
    AddLayout<MLayoutBottom>().Add<MKeyboardControl>(*editor);
    AddLayout<MLayoutBottom>().AddControl(*editor);
}

void MEditTextDialog::AddMultiLine(const Setup& setup)
{
    MLayout& column = AddLayout<MLayoutVertical>();
    if (MControl* info = AddInfo(setup.info)) {
        // With a ratio of 0 here and for the keyboard, extra height goes to the edit.
        info->layout.ratio.y = 0;
        column.AddControl(*info);
    }
    editor = &column.Add<MMultiLineEdit>("Editor", setup.text, GetEditOptions(setup));
    editor->layout.border = { 0, ScaleY(5) };
    editor->layout.minimalClientSize = { 200, 200 };
    column.Add<MKeyboardControl>(*editor).layout.ratio.y = 0;
}

// Returns null for empty information, so that no empty label takes up room with its border.
MControl* MEditTextDialog::AddInfo(const MContentData& info)
{
    if (info.IsEmpty())
        return nullptr;
    MStatic& label = Add<MStatic>("Info", info);
    label.layout.ratio.x = 0;
    label.layout.border = { ScaleX(5), ScaleY(10) };
    return &label;
}

void MEditTextDialog::OnClosed(const MOnNotifyParams&)
{
    // Sending must stay the last step, because the handler may destroy the dialog. Any result
    // other than OK sends nothing.
    if (GetTopLevel().GetModalResult() == MModalValue::OK)
        onText.Send({ .sender = this, .text = GetText() });
}

std::unique_ptr<MEditTextDialog> AskMultiLineText(
    MEditTextDialog::Setup setup, const MEvent<MOnStringParams>::Handler& onText)
{
    // Overrides what the caller has put into the setup, which is a copy.
    setup.multiLine = true;
    auto dialog = std::make_unique<MEditTextDialog>(setup);
    // Connected before the dialog is shown, so that no result can be missed. The returned pointer
    // owns the dialog, and dropping it closes the matter without an answer.
    dialog->onText.ConnectHandler(onText);
    dialog->ShowModeless(setup.owner);
    return dialog;
}
