#pragma once

#include "platform/vst3/IPluginFactory.h"

// The functions that a VST 3 host looks for in a library. The factory comes with one reference for the caller.
extern "C" Steinberg::IPluginFactory* GetPluginFactory();
extern "C" bool InitDll();
extern "C" bool ExitDll();
