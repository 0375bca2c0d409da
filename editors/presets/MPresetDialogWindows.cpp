#include "editors/presets/MPresetDialogWindows.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/threads/MThread.h"
#include "gui/dialogs/AskText.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/MProgressWindow.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "presets/MPresetCommands.h"

namespace {

// The window raises when it is told anything after "Cancel". Commands decide by themselves where they stop.
class ProgressInWindow final : public MProgress {
public:
    ProgressInWindow(MControl& owner, const Setup& setup)
        : window({ .owner = &owner,
            .info = MContentData::FromText(setup.text),
            .maximum = static_cast<double>(setup.last),
            .showTimes = setup.showsStatistics })
    {
        window.ShowNow();
    }

    void SetText(const MString& text) override
    {
        if (!IsCancelled())
            window.SetStatistic(MContentData::FromText(text));
    }
    void SetPosition(int position) override
    {
        if (!IsCancelled())
            window.SetProgress(position);
    }
    bool IsCancelled() const override { return window.IsCancelled(); }

    void Wait(int milliseconds) override
    {
        constexpr int slice = 20;
        do {
            MPresetDialogWindows::sleep(std::min(milliseconds, slice));
            window.ProcessMessages();
            milliseconds -= slice;
        } while (milliseconds > 0 && !IsCancelled());
    }

private:
    MProgressWindow window;
};

} // namespace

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
    if (!owner)
        return std::nullopt;
    const bool saves = request.purpose == FileRequest::Purpose::Save;
    // Where it has gone, or lies on a drive that is away, the user can still choose another folder.
    const MString documents = MGuard(
        "MPresetDialogWindows::ChooseFile", MString(), [] { return MFile::GetSystemPath(MFile::UserDocuments); });
    return MFileDialog::Choose({ .owner = owner.Get(),
        .name = request.stateName,
        .title = request.title,
        .purpose = saves ? MFileDialog::Purpose::Save : MFileDialog::Purpose::Open,
        .types = { request.type },
        .folder = documents });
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

std::unique_ptr<MProgress> MPresetDialogWindows::ShowProgress(const MProgress::Setup& setup)
{
    if (!owner)
        throw MException(Translate("Processing has been cancelled."));
    return std::make_unique<ProgressInWindow>(*owner.Get(), setup);
}
