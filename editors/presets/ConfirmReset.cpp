#include "editors/presets/ConfirmReset.h"

#include "gui/dialogs/MMessageDialogWindow.h"
#include "plugin/MUserPreferences.h"

bool ConfirmReset(const MString& question, MControl& parent)
{
    return !MUserPreferences::IsConfirmationEnabled() || MMessageDialogWindow::AskQuestion(question, &parent);
}
