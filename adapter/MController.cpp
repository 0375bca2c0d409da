#include "adapter/MController.h"

#include "adapter/CreateCustomParameter.h"
#include "io/xml/MXMLDocument.h"
#include "values/TextCallbacks.h"

MController::MController()
{
    enabled.SetSwitch(false);
    value.SetReal(0, 1, 0);
    maxValue.SetReal(0, 1, 1);
    range.SetReal(0, 1, 1);
    invert.SetSwitch(false);
    for (MPluginParameter* part : { &value, &maxValue, &range })
        part->textHandler = &PercentTextCallback;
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

void MController::Store(const MXMLDocument& document)
{
    document.StoreUnlessDefault("Enabled", enabled.toggle.value, false);
    document.Store("ParameterName", parameterName);
    // Documents mean other values by a missing attribute than new controllers have.
    document.StoreInRange("Value", value.real.value, 0, 0, 1);
    document.StoreInRange("MaxValue", maxValue.real.value, 0, 0, 1);
    document.StoreInRange("Range", range.real.value, 1, 0, 1);
    document.StoreInRange("Channel", channel, 0, 0, 16);
    document.StoreInRange("Controller", controller, 1, 0, 131);
    int mode = static_cast<int>(rangeMode);
    document.Store("FullRange", mode, static_cast<int>(MRangeMode::UpOnly));
    rangeMode = static_cast<MRangeMode>(std::clamp(mode, 0, static_cast<int>(MRangeMode::Interval)));
    document.StoreUnlessDefault("Invert", invert.toggle.value, false);
}
