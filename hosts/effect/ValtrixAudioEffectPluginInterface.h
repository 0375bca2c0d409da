#pragma once

#include "hosts/effect/MPluginInterface.h"

// The function that creates and drives the effect. A null effect is created first.
extern "C" std::int64_t ValtrixAudioEffectPluginInterface(
    void* effect, std::int64_t operation, MCallbackHolder4* arguments);
