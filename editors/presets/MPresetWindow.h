#pragma once

#include "editors/presets/MPresetPreview.h"
#include "editors/presets/MPresetSource.h"
#include "gui/window/MWindow.h"

class MButton;
class MPresetCommands;
class MPresetFolderTree;
class MPresetList;

// Manages a library of any kind: its folders at the left, the presets of the selected one at the right. It shows one
// version of the library, and the present one again after every command, failed or not.
class MPresetWindow : public MWindow {
public:
    // `library` is what MPresetCommands::Open has returned.
    MPresetWindow(MControl& owner, MPresetSource source, MPresetPreview preview, const MPresetFolder& library);

    void LoadState(const MXMLElement& element) override;

private:
    void AddFolderTree(MControl& parent, const MPresetFolder& library);
    void AddPresetList(MControl& parent, MPresetPreview preview);
    MButton& AddButton(MLayout& row, const char* name, const char* text, MStdIcon icon, std::function<void()> command);

    void ShowCurrentPreset();
    void RefreshPresetList();
    // Reads the library and finds the selection in it. If it can't be read now, the old version stays on show.
    void ShowLibraryAnew();

    // Runs a command; false when the window was closed or destroyed meanwhile.
    bool Run(const std::function<void(MPresetCommands&)>& command);
    void ChangeFolder(std::optional<MPresetFolder> (MPresetCommands::*command)(const MPresetFolder&));
    void OnExportFolder();
    void OnLoad();
    void OnAdd();
    void OnReplace();
    void OnDelete();

    const MPresetSource source;
    MPresetFolderTree* folderTree = nullptr;
    MPresetList* presetList = nullptr;
};
