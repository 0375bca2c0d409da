#include "editors/shapes/color/MColorSelectButton.h"

#include "core/text/Translate.h"
#include "editors/shapes/color/MColorEditor.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/window/MTopLevel.h"

// The dialog waits until the click is over, and the mouse has let go of the button.
void MColorSelectButton::Press(MPoint point)
{
    if (!editorRequest.HasReceiver())
        editorRequest.Connect(this, &MColorSelectButton::ShowEditor);
    editorRequest.Post({});
    MColorButton::Press(point);
}

void MColorSelectButton::ShowEditor(const MOnNotifyParams&)
{
    const MControlRef self = this;
    MColorEditor editor(nullptr, GetName() + "Editor", color);
    editor.SetControlType(MControlType::Window);
    editor.GetTopLevel().Create({ .owner = this, .title = Translate("Select a color") });
    editor.SetCaptionButtons({ .maximize = false, .minimize = false });
    AddOkCancelButtons(editor).first.SetFocus(); // otherwise Enter would pick the first colour of the palette
    onNotify.ConnectEvent(editor.onNotify);

    if (RunDialog(editor, this) != MModalValue::OK)
        editor.Revert();
    if (self)
        PostNotify();
}
