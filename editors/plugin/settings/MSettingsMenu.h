#pragma once

#include "gui/window/MWindowSlot.h"

class MCorvaneAudioEffectPlugin;
class MEditorWindow;
class MMenu;

// The "Settings" button of the editor's title bar, its menu, and what the commands there do. The editor owns it.
class MSettingsMenu final : public MObject {
public:
    MSettingsMenu(MEditorWindow& editor, MCorvaneAudioEffectPlugin& plugin);

private:
    enum class Command;

    void CreateSettingsMenu(MMenu& menu) const;
    void OnSettingsMenu(Command command);
    void OnEditStyle();
    void ResetDefaultSizeAndStyle();
    void Inform(const char* text);

    MEditorWindow& editor;
    MCorvaneAudioEffectPlugin& plugin;
    MWindowSlot settingsWindow;
};
