#pragma once

#include "tools/host/plugin/Plugin.h"

#include <string>

namespace host {

// A plugin's state in a file, without anything around it.
Plugin::State ReadStateFile(const std::string& file);
void WriteStateFile(const std::string& file, const Plugin::State& state);

} // namespace host
