#include "gui/dialogs/AskText.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/MProgressWindow.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/window/Rules.h"
#include "tests/support/gui/MEditorTest.h"

using EditorDialogs = MEditorTest;

TEST_F(EditorDialogs, EndWhenTheHostRemovesThePlugin)
{
    const std::function<void(MControl&)> dialogs[] = {
        [](MControl& owner) { EXPECT_FALSE(MMessageDialogWindow::AskQuestion("Sure?", &owner)); },
        [](MControl& owner) { EXPECT_FALSE(AskText("Name", "", &owner)); },
        [](MControl& owner) { EXPECT_FALSE(MFileDialog::Choose({ .owner = &owner, .name = "Files" })); },
        [](MControl& owner) { owner.ShowHelp(MHelpRequest::Explicit); },
        [](MControl&) { throw MException("Failed."); },
        [&](MControl& owner) {
            MProgressWindow progress({ .owner = &owner });
            progress.ShowNow();
            GetSystem().QueueKey(MSystemEvent::KeyDown, MKey::Enter); // on its Cancel button
            GetSystem().QueueKey(MSystemEvent::KeyUp, MKey::Enter);
            progress.StepProgress();
            EXPECT_TRUE(progress.IsCancelled());
        },
    };
    for (const auto& show : dialogs) {
        MEditorSession removed(*this);
        MControl& editor = removed.OpenEditor();
        On(editor, editor.onNotify, [&] {
            show(editor);
            MMessageDialogWindow::ShowError("Nobody is there to read this.", &editor);
        });
        InModalLoop([&] { removed.RemovePlugin(); });
        editor.Activate();
        editor.PostNotify();
        Settle();
        EXPECT_EQ(GetSystem().CountUnusedModalSteps(), 0);
    }
}
