#include "adapter/MPresetTrigger.h"

#include "adapter/CreateCustomParameter.h"

MPresetTrigger::MPresetTrigger()
{
    previous.parameter.name = "Preset trigger - previous";
    next.parameter.name = "Preset trigger - next";
    for (Button* button : { &previous, &next }) {
        button->parameter.SetReal(0, 1, 0);
        button->parameter.randomizable = false;
    }
}

void MPresetTrigger::CreateParameters(MAudioPluginAutomation& plugin)
{
    CreateCustomParameter(plugin, previous.parameter, {}, 73);
    CreateCustomParameter(plugin, next.parameter, {}, 73);
}

bool MPresetTrigger::Button::IsPressed()
{
    constexpr double threshold = 2.0 / 3;
    const double before = std::exchange(lastValue, parameter.real.value);
    return before < threshold && lastValue >= threshold;
}

int MPresetTrigger::TakeSteps()
{
    const int back = previous.IsPressed();
    return next.IsPressed() - back;
}
