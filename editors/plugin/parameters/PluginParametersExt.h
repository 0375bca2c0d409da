#pragma once

#include "editors/plugin/parameters/MPluginParameters.h"

class MAudioEffectPluginToAudioPluginAdapter;

// The parameter panel of a plugin's editor: the host records what the user does with it.
class PluginParametersExt final : public MPluginParameters {
public:
    PluginParametersExt(MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin);

private:
    void OnParameterChanged(int index) override;

    MAudioEffectPluginToAudioPluginAdapter& plugin;
};
