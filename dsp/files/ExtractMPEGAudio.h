#pragma once

#include <vector>

// Strips a file's bytes down to the MPEG audio: removes tags, and unwraps a WAV file or an MPEG system stream.
void ExtractMPEGAudio(std::vector<unsigned char>& file);
