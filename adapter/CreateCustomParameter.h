#pragma once

#include "plugin/MAudioPluginAutomation.h"
#include "values/parameters/ParameterBaseCustom.h"

// Lets hosts automate a setting of the plugin itself. Documents know it by the prefix and its name; recordTag orders it
// among the others.
ParameterBaseCustom& CreateCustomParameter(
    MAudioPluginAutomation& plugin, MPluginParameter& record, const MString& idPrefix, int recordTag);
