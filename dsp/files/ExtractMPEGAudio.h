#pragma once

#include <vector>

// Leaves only the MPEG audio of a file's bytes: without tags, and out of a WAV file or an MPEG system stream.
void ExtractMPEGAudio(std::vector<unsigned char>& file);
