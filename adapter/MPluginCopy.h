#pragma once

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "plugin/MParameterLookup.h"

// A second plugin with the settings of the first one, which no host knows and nobody hears: it tells what other
// settings would mean for the parameters.
class MPluginCopy {
public:
    // Call it without locks. Raises for an effect that can't make another one.
    explicit MPluginCopy(MAudioEffectPluginToAudioPluginAdapter& original);

    // By its number in the original. The copy may have others: the user can change how new instances count.
    double GetParameter(int index) const;
    void SetParameter(int index, double value);

    MAudioEffectPluginToAudioPluginAdapter plugin;

private:
    const MAudioPlugin& original;
    const MParameterLookup lookup{ plugin };
};
