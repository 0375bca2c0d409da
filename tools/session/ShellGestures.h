#pragma once

#include "tools/session/MEditorSession.h"

// Gestures in the editor's title bar, for tests and pictures.

// The rows of the menu of "Settings".
enum class SettingsRow {
    Settings,
    MIDISettings,
    Style,
    SetDefaultSize = 4,
    ResetSizeAndStyle,
    SetDefaultSettings,
    Sliders = 8,
    Knobs,
    Buttons,
    CheckForUpdates = 12,
    Home,
    Tutorials,
    ContactSupport,
    MailSupport,
};

// These act on the newest editor.
void ClickTitleButton(MMemoryDesktop& desktop, const MString& name);
void ChooseFromTitleMenu(MMemoryDesktop& desktop, const MString& button, int row);
void ChooseSetting(MMemoryDesktop& desktop, SettingsRow row);

// Gives the user a file of active presets, which only plugins that are made afterwards know. Preset N has the
// session's settings with an output gain of N dB and three named multiparameters.
void WriteActivePresets(MEditorSession& session, const std::vector<MString>& names);
