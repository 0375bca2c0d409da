#include "gui/dialogs/InstallDialogs.h"

#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/window/MWindows.h"

void InstallDialogs(MWindows& windows)
{
    windows.services.showError
        = [](MControl& control, const MString& message) { MMessageDialogWindow::ShowError(message, &control); };
}
