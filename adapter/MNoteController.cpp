#include "adapter/MNoteController.h"

#include "adapter/CreateCustomParameter.h"
#include "values/TextCallbacks.h"

MNoteController::MNoteController()
{
    enabled.SetSwitch(false);
    value.SetReal(0, 1, 0);
    maxValue.SetReal(0, 1, 1);
    value.textFunction = maxValue.textFunction = &PercentTextCallback;
}

void MNoteController::CreateParameters(MAudioPluginAutomation& plugin, int number)
{
    const MString prefix = "Note controller " + MString::FromInt64(number) + " ";
    const auto create = [&](MPluginParameter& record, const char* name) {
        record.name = prefix + name;
        CreateCustomParameter(plugin, record, "MIDI note controllers", 73);
    };
    create(enabled, "Enabled");
    create(value, "Value");
    create(maxValue, "MaxValue");
}
