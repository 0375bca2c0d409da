#pragma once

#include "core/text/MString.h"

class MControl;

// Asks before a command resets settings that the user can't get back, unless the user has switched such questions off
// under "Settings" (MUserPreferences::IsConfirmationEnabled). True when the command may go on.
//
//     if (ConfirmReset(Translate("Are you sure you want to reset all bands?"), *this))
//
// Commands that delete or replace presets or files always ask, through MMessageDialogWindow::AskQuestion.
bool ConfirmReset(const MString& question, MControl& parent);
