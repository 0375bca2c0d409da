#pragma once

#include "editors/presets/MPresetSource.h"
#include "gui/window/MControlRef.h"
#include "presets/MPresetDialogs.h"

class MPresetCommands;

// The questions, messages and progress of commands, as windows over a control. Once that control has gone, every
// question counts as cancelled and nothing is shown.
//
//     MPresetDialogWindows dialogs(*this);
//     MPresetCommands(plugin.presets, dialogs).ReportOnlinePresetExchange();
class MPresetDialogWindows final : public MPresetDialogs {
public:
    explicit MPresetDialogWindows(MControl& owner)
        : owner(&owner)
    {
    }

    // Runs a command that keeps its library alive, even if its windows are destroyed while it waits for the user.
    static void RunCommand(MControl& owner, MPresetSource source, const std::function<void(MPresetCommands&)>& command);

    std::optional<MString> AskText(const MString& prompt, const MString& proposal) override;
    bool AskQuestion(const MString& question) override;
    std::optional<MString> ChooseFile(const FileRequest& request) override;

    void ShowError(const MString& message) override;
    void ShowInformation(const MString& message) override;
    std::unique_ptr<MProgress> ShowProgress(const MProgress::Setup& setup) override;

    // The function that waits behind a progress window. Tests replace it.
    static void (*sleep)(int milliseconds);

private:
    const MControlRef owner;
};
