/*
 * Registers a knob and its links as parameters of the plugin, and saves and loads them as one
 * child of a document. Loading keeps the whole child in `settings`; saving writes the current
 * values over that copy and puts it into the document. Both directions run through
 * StoreParameters, steered by the document's mode.
 */
#include "adapter/MMultiParameter.h"

#include "adapter/CreateCustomParameter.h"
#include "values/TextCallbacks.h"

MMultiParameter::Link::Link()
{
    value.SetReal(0, 1, 0.5);
    maxValue.SetReal(0, 1, 0.5);
    range.SetReal(0, 1, 1);
    value.textHandler = maxValue.textHandler = range.textHandler = &PercentTextCallback;
}

MMultiParameter::MMultiParameter()
{
    value.SetReal(0, 1, 0.5);
    value.textHandler = &PercentTextCallback;
    switchTime.SetReal(0, 60, 1);
    switchTime.textHandler = &MillisecondsTextCallback;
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
    // The prefix tells the links apart: the first has none and gives "Value", the second gives
    // "Parameter 2 Value".
    for (int link = 1; link < automatedLinks; ++link)
        createLink(links[link], "Parameter " + MString::FromInt64(link + 1) + " ", 71);
}

void MMultiParameter::Link::Store(const MXMLDocument& document)
{
    document.StoreInRange("Value", value.real.value, 0.5, 0, 1);
    document.StoreInRange("MaxValue", maxValue.real.value, 1, 0, 1);
    document.StoreInRange("Range", range.real.value, 1, 0, 1);
}

void MMultiParameter::StoreParameters(const MXMLDocument& document)
{
    // Loading falls back to the present value, which Store has just reset to the default. Saving
    // writes the attribute even when it equals the default.
    if (document.IsLoading())
        document.StoreInRange("Value", value.real.value, value.real.value, 0, 1);
    else
        document.GetElement().SetDoubleAttribute("Value", value.real.value);
    document.StoreInRange("SwitchTime", switchTime.real.value, 1, 0, 60);
    Link* link = links;
    // Children are matched to links by their order. Of six "Parameter" children the first four are
    // used, and the last two stay untouched in `settings`.
    for (MXMLElement& child : document.GetElement())
        if (link != std::end(links) && child.GetName().EqualsNoCase("Parameter"))
            (link++)->Store(document.IsSaving() ? MXMLDocument::Save(child) : MXMLDocument::Load(child));
}

void MMultiParameter::Store(const MXMLDocument& document, const MString& name)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving()) {
        // Removed in either case, so a knob out of use leaves no old child behind, and one in use
        // doesn't get two.
        element.RemoveSubItems(name);
        if (isUsed) {
            StoreParameters(MXMLDocument::Save(settings));
            element.AddSubItem(name) = settings;
        }
        return;
    }

    // The reset comes before the early return, so that a document without this child doesn't leave
    // the values of the one loaded before.
    for (MPluginParameter* parameter : { &value, &switchTime })
        parameter->real.value = parameter->real.defaultValue;
    for (Link& link : links)
        for (MPluginParameter* parameter : { &link.value, &link.maxValue, &link.range })
            parameter->real.value = parameter->real.defaultValue;
    isUsed = element.HasSubItem(name);
    if (!isUsed)
        return;
    settings = element.GetRequiredSubItem(name);
    // Old documents know one link only, whose settings stand among those of the knob.
    if (!settings.HasSubItem("Parameter")) {
        // Copied before it is added, so the link doesn't contain itself. The knob and its first
        // link then read the same "Value".
        MXMLElement link = settings;
        link.SetName("Parameter");
        settings.AddSubItem({}) = link;
    }
    StoreParameters(MXMLDocument::Load(settings));
}
