/*
 * Registers some of the controller's settings as plugin parameters, and keeps these and the plain
 * fields in one document element. Store serves both directions with the same calls; only the old
 * "Logarithmic" attribute is limited to loading.
 */
#include "adapter/MNoteController.h"

#include "adapter/CreateCustomParameter.h"
#include "values/StoreEnumName.h"
#include "values/TextCallbacks.h"

MNoteController::MNoteController()
{
    enabled.SetSwitch(false);
    value.SetReal(0, 1, 0);
    maxValue.SetReal(0, 1, 1);
    value.textHandler = maxValue.textHandler = &PercentTextCallback;
}

void MNoteController::CreateParameters(MAudioPluginAutomation& plugin, int number)
{
    // Number 2 gives names such as "Note controller 2 Value".
    const MString prefix = "Note controller " + MString::FromInt64(number) + " ";
    const auto create = [&](MPluginParameter& record, const char* name) {
        record.name = prefix + name;
        CreateCustomParameter(plugin, record, "MIDI note controllers", 73);
    };
    create(enabled, "Enabled");
    create(value, "Value");
    create(maxValue, "MaxValue");
}

void MNoteController::Store(const MXMLDocument& document)
{
    document.StoreUnlessDefault("Enabled", enabled.toggle.value, false);
    document.Store("ParameterName", parameterName);
    // Has to come before the check for the old attribute, which overrides what is read here:
    // "Logarithmic" set to 0 ends as Linear, although the default is Logarithmic.
    StoreEnumName(document, "Mode", mode, MNoteControllerMode::Logarithmic);
    // Old documents know two modes only.
    if (document.IsLoading() && document.GetElement().HasAttribute("Logarithmic"))
        mode = document.GetElement().GetAttribute("Logarithmic").ToInteger() ? MNoteControllerMode::Logarithmic
                                                                             : MNoteControllerMode::Linear;
    document.StoreInRange("Channel", channel, 0, 0, 16);
    document.StoreInRange("Note", note, 48, 0, 127);
    document.StoreInRange("Value", value.real.value, 0, 0, 1);
    document.StoreInRange("MaxValue", maxValue.real.value, 1, 0, 1);
}
