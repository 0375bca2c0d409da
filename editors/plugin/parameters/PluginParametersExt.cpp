#include "editors/plugin/parameters/PluginParametersExt.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"

PluginParametersExt::PluginParametersExt(MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MPluginParameters(parent, std::move(name), {})
    , plugin(plugin)
{
    plugin.parameterPanel = this;
}

PluginParametersExt::~PluginParametersExt()
{
    plugin.parameterPanel = nullptr;
}

void PluginParametersExt::OnParameterChanged(int index)
{
    plugin.GetEffect().SendParameterChange(index);
}
