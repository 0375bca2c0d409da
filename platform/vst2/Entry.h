#pragma once

#include "platform/vst2/AEffect.h"

// What a VST 2.4 host looks for in a library. Null refuses the host.
extern "C" Vst2::AEffect* VSTPluginMain(Vst2::audioMasterCallback host);
