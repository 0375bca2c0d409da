#include "gui/dialogs/InstallDialogs.h"

#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/window/MWindows.h"

void InstallDialogs(MWindows& windows, MDocumentationHook documentation)
{
    windows.services.showHelp = [documentation = std::move(documentation)](MControl& control, MHelpRequest request) {
        ShowControlHelp(request, control, documentation);
    };
    windows.services.showError
        = [](MControl& control, const MString& message) { MMessageDialogWindow::ShowError(message, &control); };
}
