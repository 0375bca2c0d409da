#pragma once

#include "plugin/MPluginInterface.h"

// The function that creates and drives the effect.
extern "C" std::int64_t ValtrixAudioEffectPluginInterface(
    void* effect, std::int64_t operation, MCallbackHolder4* arguments);
