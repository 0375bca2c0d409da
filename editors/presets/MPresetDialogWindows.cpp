#include "editors/presets/MPresetDialogWindows.h"

#include "core/threads/MThread.h"
#include "gui/dialogs/AskText.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "presets/MPresetCommands.h"

void (*MPresetDialogWindows::sleep)(int) = [](int milliseconds) { MThread::Sleep(milliseconds); };

void MPresetDialogWindows::RunCommand(
    MControl& owner, MPresetSource source, const std::function<void(MPresetCommands&)>& command)
{
    MPresetDialogWindows dialogs(owner);
    MPresetCommands commands(source.GetManager(), dialogs);
    command(commands);
}

std::optional<MString> MPresetDialogWindows::AskText(const MString& prompt, const MString& proposal)
{
    const std::optional<MString> text = owner ? ::AskText(prompt, proposal, owner.Get()) : std::nullopt;
    return owner ? text : std::nullopt;
}

bool MPresetDialogWindows::AskQuestion(const MString& question)
{
    return owner && MMessageDialogWindow::AskQuestion(question, owner.Get(), MMessageDialogWindow::Default::Yes)
        && owner;
}

std::optional<MString> MPresetDialogWindows::ChooseFile(const FileRequest& request)
{
    return AskText(request.title, {});
}

void MPresetDialogWindows::ShowError(const MString& message)
{
    if (owner)
        MMessageDialogWindow::ShowError(message, owner.Get());
}

void MPresetDialogWindows::ShowInformation(const MString& message)
{
    if (owner)
        MMessageDialogWindow::ShowInformation(message, owner.Get());
}

std::unique_ptr<MProgress> MPresetDialogWindows::ShowProgress(const MProgress::Setup&)
{
    throw MException("Not implemented.", MException::NotImplemented);
}
