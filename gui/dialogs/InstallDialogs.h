#pragma once

#include "gui/dialogs/ShowControlHelp.h"

class MWindows;

// Fills the services that show errors and help. Whoever makes the MWindows calls it once.
void InstallDialogs(MWindows& windows, MDocumentationHook documentation = {});
