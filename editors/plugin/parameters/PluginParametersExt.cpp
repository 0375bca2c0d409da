#include "editors/plugin/parameters/PluginParametersExt.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"

PluginParametersExt::PluginParametersExt(MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MPluginParameters(parent, std::move(name), {})
    , plugin(plugin)
{
}

void PluginParametersExt::OnParameterChanged(int index)
{
    plugin.GetEffect().SendParameterChange(index);
}
