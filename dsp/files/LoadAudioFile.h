#pragma once

#include "dsp/files/MAudioFileInfo.h"

class MStream;
class MString;

// The extension chooses the reader; for an unknown one all are tried. The result has at least one frame: every failure
// raises, with a sentence for the user.
MAudioFileInfo LoadAudioFile(const MString& path);

// The readers of each format. The stream has to be at its start and know its size.
MAudioFileInfo LoadWAV(MStream& stream);
MAudioFileInfo LoadAIFF(MStream& stream);
MAudioFileInfo LoadCVF(MStream& stream);
MAudioFileInfo LoadFLAC(MStream& stream);
MAudioFileInfo LoadMP3(MStream& stream);
