#include "gui/dialogs/MMessageDialogWindow.h"

#include "core/text/Translate.h"
#include "gui/controls/MViewer.h"
#include "gui/dialogs/MDialogText.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

MString ChooseTitle(const MString& title, const char* usual)
{
    return title.IsEmpty() ? Translate(usual) : title;
}

} // namespace

void MMessageDialogWindow::ShowInformation(const Message& message, MControl* parent, const MString& title)
{
    MMessageDialogWindow box(
        parent, ChooseTitle(title, "Information"), message, MStdBitmap::Notice, { { "ok", MButton::Kind::OK } });
    RunDialog(box, parent);
}

void MMessageDialogWindow::ShowError(const Message& message, MControl* parent, const MString& title)
{
    MMessageDialogWindow box(parent, ChooseTitle(title, "Error"), message, MStdBitmap::Exclamation,
        { { "ok", MButton::Kind::OK, MContentData::FromTextAndImage(Translate("Close"), MStdIcon::Close) } });
    RunDialog(box, parent);
}

bool MMessageDialogWindow::AskQuestion(const Message& message, MControl* parent, Default answer, const MString& title)
{
    MMessageDialogWindow box(parent, ChooseTitle(title, "Question"), message, MStdBitmap::Question,
        { { "yes", MButton::Kind::Yes },
            { "no", MButton::Kind::No, MContentData::FromTextAndImage(Translate("No"), MStdIcon::Close) } },
        answer == Default::Yes ? 0 : 1);
    return RunDialog(box, parent) == MModalValue::Yes;
}

MMessageDialogWindow::MMessageDialogWindow(MControl* parent, const MString& title, MContentData message,
    MStdBitmap image, const std::vector<MDialogButton>& buttons, int defaultButton)
    : MWindow("MessageDialog", { .owner = parent, .title = title, .inTaskBar = true })
{
    GetTopLevel().options.autoSaveState = false;
    SetCaptionButtons({ .close = false, .maximize = false, .minimize = false, .help = false });

    for (MControl* button : AddDialogButtons(*this, buttons, defaultButton).layout.GetControls())
        if (button->IsDefaultControl())
            button->SetFocus();
    AddLayout<MLayoutLeft>().Add<MStatic>("Image", MContentData::FromImage(image)).layout.border = { ScaleX(6), 0 };
    AddMessage(std::move(message));
    MWindows::Get().GetSystem().BeginKeyQuiet(this);
}

void MMessageDialogWindow::AddMessage(MContentData message)
{
    message.alignment = MAlignment::Center;
    auto text = std::make_unique<MDialogText>(this, "Info", message);
    const MSize needed = text->GetContentSize();
    const int room = GetTopLevel().GetWorkArea().height / 2;
    if (needed.height <= room)
        return SetClientControl(text.release());

    // The buttons have to stay on the screen.
    text.reset();
    AddClient<MViewer>("Info", std::move(message));
    SetSize({ needed.width, room });
}
