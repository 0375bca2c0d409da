#pragma once

#include "core/text/MString.h"
#include "dsp/files/MAudioFileInfo.h"

#include <optional>

class MControl;

struct MChosenAudioFile {
    MString path;
    MAudioFileInfo sound;
};

// Asks for a file and reads it; the title is translated here. Nothing when the user cancels, when the owner has gone
// meanwhile, or when the file can't be read, which the user is told.
std::optional<MChosenAudioFile> ChooseAudioFile(MControl& owner, const char* title);
