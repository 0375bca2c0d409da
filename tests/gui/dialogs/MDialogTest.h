#pragma once

#include "gui/controls/MCaptionPanel.h"
#include "gui/dialogs/InstallDialogs.h"
#include "gui/window/MControlContent.h"
#include "tests/support/gui/MWindowTest.h"

// An open window for dialogs to belong to.
class MDialogTest : public MWindowTest {
protected:
    MDialogTest()
    {
        MCaptionPanel::Install(GetWindows());
        InstallDialogs(GetWindows());
        editor->layout.minimalClientSize = { 300, 200 };
        Open(*editor);
    }

    // Expects a message box as the next modal window, notes its text and presses the button.
    void Answer(const char* button)
    {
        InModalLoop([=, this] {
            MControl& box = Find("MessageDialog");
            messages.push_back(dynamic_cast<MControlContent&>(*box.FindControl("Info")).GetContent().GetText());
            Wait(200); // clicks right after a window has closed are ignored
            Click(*box.FindControl(button));
        });
    }

    std::unique_ptr<MWindow> editor = std::make_unique<MWindow>();
    std::vector<MString> messages;
};
