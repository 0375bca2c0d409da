#include "editors/shapes/generator/ChooseAudioFile.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "dsp/files/LoadAudioFile.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/files/MFileDialog.h"

std::optional<MChosenAudioFile> ChooseAudioFile(MControl& owner, const char* title)
{
    const MControlRef alive = &owner;
    const std::optional<MString> path = MFileDialog::Choose({ .owner = &owner,
        .name = "AudioFileAnalysis",
        .title = Translate(title),
        .types = { { Translate("Audio files"), "wav;mp3;flac" } } });
    if (!alive || !path)
        return std::nullopt;
    try {
        return MChosenAudioFile{ *path, LoadAudioFile(*path) };
    } catch (const MException& error) {
        // An error that is left to the window system would close the owner, as it closes every popup.
        MMessageDialogWindow::ShowError(error.GetMessage(), &owner);
        return std::nullopt;
    }
}
