#pragma once

#include "core/text/MString.h"
#include "dsp/files/MAudioFileInfo.h"

#include <optional>

class MControl;

struct MChosenAudioFile {
    MString path;
    MAudioFileInfo sound;
};

// Asks for a file and reads it; the title is translated here. Nothing when the user cancels, or when the owner has
// gone meanwhile. Raises when the file can't be read.
std::optional<MChosenAudioFile> ChooseAudioFile(MControl& owner, const char* title);
