#pragma once

#include "tools/host/sound/Sound.h"

#include <filesystem>

namespace host {

// Reads 8 to 32-bit whole numbers and 32 or 64-bit floating point.
Sound ReadWave(const std::filesystem::path& file);

// Writes 32-bit floating point, so that nothing is lost.
void WriteWave(const std::filesystem::path& file, const Sound& sound);

} // namespace host
