#include "adapter/CreateCustomParameter.h"

ParameterBaseCustom& CreateCustomParameter(
    MAudioPluginAutomation& plugin, MPluginParameter& record, const MString& idPrefix, int recordTag)
{
    auto parameter = std::make_unique<ParameterBaseCustom>(record);
    parameter->idPrefix = idPrefix;
    parameter->recordTag = recordTag;
    ParameterBaseCustom& added = *parameter;
    plugin.AddAutomationAdapter(std::move(parameter));
    return added;
}
