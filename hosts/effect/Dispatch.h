#pragma once

#include "hosts/effect/MPluginInterface.h"
#include "plugin/MAudioEffectPlugin.h"

// Turns a numbered operation into the call that it stands for. Destroy deletes the effect: at once, or, when
// it is asked from inside a window's message, as soon as that is over.
std::int64_t Dispatch(MAudioEffectPlugin& effect, MPluginOperation operation, const MCallbackHolder4& arguments);
