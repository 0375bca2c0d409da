#include "editors/plugin/settings/MNoteWindow.h"

#include "core/text/Translate.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MStatic.h"
#include "gui/dialogs/MDialogText.h"
#include "gui/edits/MMultiLineEdit.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"

MNoteWindow::MNoteWindow(MControl& owner, MString name, const MString& title, const MString& info)
    : MWindow(std::move(name),
        { .owner = &owner, .title = title.IsEmpty() ? Translate("Enter your note") : title, .inTaskBar = true })
{
    SetHelpText(Translate("<name>Note window</name> sends your text to Corvane when you click <control>Ok</control>. "
                          "Give your e-mail address if you would like an answer."));
    if (!info.IsEmpty())
        AddInfo(*this, info);
    AddLayout<MLayoutGrid>(2);
    emailEdit = &Add<MEdit>("email");
    CreateLabel(Translate("E-mail"), *emailEdit);
    textEdit = &AddClient<MMultiLineEdit>("text");
    textEdit->layout.minimalClientSize = { 300, 300 };
    AddOkCancelButtons(*this);
    emailEdit->SetFocus();
}

void MNoteWindow::AddInfo(MControl& window, const MString& info)
{
    MContentData content = MContentData::FromTextAndImage(info, MStdBitmap::Notice);
    content.textAlignment = MTextFlags::Middle;
    content.imageGap = window.ScaleX(10);
    window.AddLayout<MLayoutTop>().Add<MDialogText>("info", std::move(content));
}
