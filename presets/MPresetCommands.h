#pragma once

#include "presets/MPresetDialogs.h"
#include "presets/MPresetManager.h"

// The commands behind the buttons of preset windows, bars and menus. A command asks what it has to know, and shows its
// errors itself. It returns nothing, or false, when it was cancelled or has failed, and has then changed nothing.
//
// The presets and folders that are passed in are those that the user sees, however old. After every command, also one
// that failed, a window shows the library anew: MPresetLibrary::Find finds its selection again.
class MPresetCommands {
public:
    MPresetCommands(MPresetManager& manager, MPresetDialogs& dialogs);

    // For a preset window that opens: compresses plain presets, without messages, and returns the root.
    std::optional<MPresetFolder> Open();
    // For a menu that opens: only reads the library and returns the root.
    std::optional<MPresetFolder> ReadLibrary();

    // Load, Add, QuickAdd and Replace make the preset the current one.
    bool Load(const MPreset& preset);
    std::optional<MPreset> Add(const MPresetFolder& folder);
    std::optional<MPreset> Replace(const MPreset& preset);
    std::optional<MPresetFolder> Delete(const MPreset& preset);

    // These return the folder to select.
    std::optional<MPresetFolder> NewFolder(const MPresetFolder& parent);
    std::optional<MPresetFolder> RenameFolder(const MPresetFolder& folder);
    std::optional<MPresetFolder> DeleteFolder(const MPresetFolder& folder);
    std::optional<MPresetFolder> ImportPresetDirectory(const MPresetFolder& folder);
    bool ExportPresetDirectory(const MPresetFolder& folder);

    // Commands that need no preset window.
    std::optional<MPreset> QuickAdd(); // adds to the root folder
    bool LoadPresetByOffset(int offset);
    bool LoadRandomPreset();
    bool GenerateRandomSettingsSmart();

    // "Exchange now!": runs the exchange even if the weekly one is switched off.
    bool ReportOnlinePresetExchange();

private:
    // Runs a command's body, shows its error, and reports a damaged file that it has met.
    template <typename Body>
    auto Run(Body&& body) -> decltype(body());
    std::optional<MString> AskNewPresetName(std::size_t presetCount);
    // Asks whether to destroy a preset, in one of two questions: those of some kinds have no names.
    bool AskAbout(const MPreset& preset, const char* byName, const char* ofPicture);
    std::optional<MPreset> MakeCurrent(std::optional<MPreset> preset);

    MPresetManager& manager;
    MPresetLibrary& library;
    MPresetDialogs& dialogs;
};
