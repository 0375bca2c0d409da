#pragma once

#include "gui/controls/AddDialogButtons.h"
#include "gui/window/MWindow.h"

// The boxes that inform, report an error or ask. Each returns when it is closed, and until then other handlers run: a
// caller that continues afterwards has to hold an MControlRef. The parent is any control, or null; an empty title is
// the usual one.
//
//     if (MMessageDialogWindow::AskQuestion(Translate("Delete the preset?"), this))
//
// A text is shown as it stands; markup goes through MContentData::FromStml. For an editor that its host has closed no
// box appears, and questions are answered with no.
class MMessageDialogWindow : public MWindow {
public:
    enum class Default { Yes, No };

    struct Message : MContentData {
        Message(MContentData content)
            : MContentData(std::move(content))
        {
        }
        Message(MString text)
            : MContentData(FromText(std::move(text)))
        {
        }
        Message(const char* text)
            : Message(MString(text))
        {
        }
    };

    static void ShowInformation(const Message& message, MControl* parent, const MString& title = {});
    static void ShowError(const Message& message, MControl* parent, const MString& title = {});
    static bool AskQuestion(
        const Message& message, MControl* parent, Default answer = Default::No, const MString& title = {});

    MMessageDialogWindow(MControl* parent, const MString& title, MContentData message, MStdBitmap image,
        const std::vector<MDialogButton>& buttons, int defaultButton = 0);

private:
    void AddMessage(MContentData message);
};
