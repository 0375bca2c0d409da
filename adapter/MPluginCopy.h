#pragma once

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "plugin/MParameterLookup.h"

// A second plugin with the settings of the first one, which no host knows and nobody hears: it tells what other
// settings would mean for the parameters.
class MPluginCopy {
public:
    // Call it without locks. Raises for an effect that can't make another one.
    explicit MPluginCopy(MAudioEffectPluginToAudioPluginAdapter& original);

    // `index` is the parameter's number in the original. The copy's may differ, if the user has changed the automation
    // compatibility mode since.
    double GetParameter(int index) const;
    void SetParameter(int index, double value);

    MAudioEffectPluginToAudioPluginAdapter plugin;

private:
    const MAudioPlugin& original;
    const MParameterLookup lookup{ plugin };
};
