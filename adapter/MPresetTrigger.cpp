#include "adapter/MPresetTrigger.h"

#include "adapter/CreateCustomParameter.h"

static constexpr MSetting previousSetting = { .hostName = "Preset trigger - previous", .format = "{0.6}" };
static constexpr MSetting nextSetting = { .hostName = "Preset trigger - next", .format = "{0.6}" };

MPresetTrigger::MPresetTrigger()
    : previous{ MPluginParameter(previousSetting) }
    , next{ MPluginParameter(nextSetting) }
{
    previous.parameter.randomizable = next.parameter.randomizable = false;
}

void MPresetTrigger::CreateParameters(MAudioPluginAutomation& plugin)
{
    CreateCustomParameter(plugin, previous.parameter, {}, 73);
    CreateCustomParameter(plugin, next.parameter, {}, 73);
}

bool MPresetTrigger::Button::IsPressed()
{
    constexpr double threshold = 2.0 / 3;
    const double before = std::exchange(lastValue, parameter.value);
    return before < threshold && lastValue >= threshold;
}

int MPresetTrigger::TakeSteps()
{
    const int back = previous.IsPressed();
    return next.IsPressed() - back;
}
