#pragma once

#include "hosts/effect/MPluginInterface.h"
#include "plugin/MAudioEffectPlugin.h"

// Turns a numbered operation into the call that it stands for. Destroy deletes the effect.
std::int64_t Dispatch(MAudioEffectPlugin& effect, MPluginOperation operation, const MCallbackHolder4& arguments);
