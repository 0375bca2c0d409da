#include "adapter/MController.h"

#include "adapter/CreateCustomParameter.h"
#include "values/TextCallbacks.h"

MController::MController()
{
    enabled.SetSwitch(false);
    value.SetReal(0, 1, 0);
    maxValue.SetReal(0, 1, 1);
    range.SetReal(0, 1, 1);
    invert.SetSwitch(false);
    for (MPluginParameter* part : { &value, &maxValue, &range })
        part->textFunction = &PercentTextCallback;
}

void MController::CreateParameters(MAudioPluginAutomation& plugin, int number)
{
    const MString prefix = "Controller " + MString::FromInt64(number) + " ";
    const auto create = [&](MPluginParameter& record, const char* name) {
        record.name = prefix + name;
        CreateCustomParameter(plugin, record, "MIDI controllers", 73);
    };
    create(enabled, "Enabled");
    create(value, "Value");
    create(maxValue, "MaxValue");
    create(range, "Range");
    create(invert, "Invert");
}
