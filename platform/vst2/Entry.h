#pragma once

#include "platform/vst2/AEffect.h"

// The entry point that a VST 2.4 host looks for. Returns null when no plugin can be made for this host.
extern "C" Vst2::AEffect* VSTPluginMain(Vst2::audioMasterCallback host);
