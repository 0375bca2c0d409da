#include "gui/edits/MKeyboardWindow.h"

#include "core/text/Translate.h"
#include "gui/controls/MButton.h"
#include "gui/edits/MEdit.h"
#include "gui/edits/MKeyboardControl.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr int minimalRows = 4; // for a multi-line edit, whose own height may come from its window

} // namespace

MKeyboardWindow::MKeyboardWindow(MEdit& original)
    : MWindow("Keyboard", { .owner = &original, .title = Translate("Keyboard") })
    , original(original)
    , twin(AddTwin())
{
    SetCaptionType(MCaptionType::None);
    GetTopLevel().options.autoSaveState = false;
    GetTopLevel().options.moveToScreenCenter = false;

    AddLayout<MLayoutBottom>().Add<MButton>("Close", MButton::Kind::Close).options.tabStop = false;
    AddClient<MKeyboardControl>(twin);
    onClose.Connect(this, &MKeyboardWindow::OnClosed);
    twin.SetFocus();
    PlaceOverOriginal();
    original.CopyTextTo(twin); // now that it has a size, the cursor comes into view
}

MEdit& MKeyboardWindow::AddTwin()
{
    MEditOptions same = original.GetEditOptions();
    same.keyboardButton = false;
    if (same.multiLine)
        same.preferredRows = std::max(same.preferredRows, minimalRows);
    MEdit& edit = AddLayout<MLayoutTop>().Add<MEdit>("Edit", MString(), same);
    edit.SetFont(original.GetFont());
    edit.layout.minimalClientSize = original.layout.minimalClientSize;
    return edit;
}

void MKeyboardWindow::PlaceOverOriginal()
{
    GetTopLevel().Redraw(); // finds its size
    const MPoint corner = original.GetScreenOrigin() + MPoint{ original.GetSize().width / 2 - GetSize().width / 2, 0 };
    GetTopLevel().SetPosition(MRect::At(corner, GetSize()).MovedInto(original.GetTopLevel().GetWorkArea()).Position());
}

void MKeyboardWindow::OnClosed(const MOnNotifyParams&)
{
    twin.CopyTextTo(original);
    original.PostNotify();
}
