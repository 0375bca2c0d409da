#pragma once

#include "hosts/effect/MPluginInterface.h"

// The exported function through which hosts drive the effect (see MPluginOperation). When `effect` is null, it creates
// one first.
extern "C" std::int64_t ValtrixAudioEffectPluginInterface(
    void* effect, std::int64_t operation, MCallbackHolder4* arguments);
