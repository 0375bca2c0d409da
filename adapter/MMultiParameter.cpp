#include "adapter/MMultiParameter.h"

#include "adapter/CreateCustomParameter.h"
#include "values/TextCallbacks.h"

MMultiParameter::Link::Link()
{
    value.SetReal(0, 1, 0.5);
    maxValue.SetReal(0, 1, 0.5);
    range.SetReal(0, 1, 1);
    value.textFunction = maxValue.textFunction = range.textFunction = &PercentTextCallback;
}

MMultiParameter::MMultiParameter()
{
    value.SetReal(0, 1, 0.5);
    value.textFunction = &PercentTextCallback;
    switchTime.SetReal(0, 60, 1);
    switchTime.textFunction = &MillisecondsTextCallback;
    // Random settings shall not move the knobs that the user has set up.
    for (MPluginParameter* kept : { &value, &switchTime, &links[0].value, &links[0].maxValue, &links[0].range })
        kept->randomizable = false;
}

void MMultiParameter::CreateParameters(MAudioPluginAutomation& plugin, int number)
{
    const MString ownName = "MultiParameter " + MString::FromInt64(number);
    value.name = ownName;
    CreateCustomParameter(plugin, value, {}, 0);

    const auto create = [&](MPluginParameter& record, const MString& name, int recordTag) {
        record.name = name;
        CreateCustomParameter(plugin, record, ownName, recordTag);
    };
    const auto createLink = [&](Link& link, const MString& prefix, int recordTag) {
        create(link.value, prefix + "Value", recordTag);
        create(link.maxValue, prefix + "MaxValue", recordTag);
        create(link.range, prefix + "Range", recordTag);
    };
    createLink(links[0], {}, 3);
    create(switchTime, "Switch time", 3);
    for (int link = 1; link < automatedLinks; ++link)
        createLink(links[link], "Parameter " + MString::FromInt64(link + 1) + " ", 71);
}
