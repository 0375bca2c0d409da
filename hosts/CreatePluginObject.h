#pragma once

#include "plugin/MAudioPlugin.h"

// Makes the plugin that both host formats wrap, ready for its first InitProcessing. Null when that fails: the host then
// gets no instance. Hosts store the numbers of its parameters, so they never change.
std::unique_ptr<MAudioPlugin> CreatePluginObject();
