#include "editors/shapes/generator/ChooseAudioFile.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "dsp/files/LoadAudioFile.h"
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
    return MChosenAudioFile{ *path, LoadAudioFile(*path) };
}
