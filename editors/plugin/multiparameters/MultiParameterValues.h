#pragma once

#include "values/MValueHandle.h"
#include "values/MValueSetting.h"

#include <memory>

class MAudioEffectPluginToAudioPluginAdapter;

// The values through which the user plays a multiparameter. Both move its targets and tell the host.

// For a slider or knob: its text and its default are what the multiparameter's settings say.
std::unique_ptr<MValueSetting> CreateMultiParameterValue(MAudioEffectPluginToAudioPluginAdapter& plugin, int index);
// For the button of a switch or trigger. A trigger is never on.
MValueHandle CreateMultiParameterSwitch(MAudioEffectPluginToAudioPluginAdapter& plugin, int index);
