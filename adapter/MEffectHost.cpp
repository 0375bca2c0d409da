/*
 * Turns the effect's parameter records and automation groups into adapters for the plugin, and
 * passes value changes on as automation. Fixed and temporary ones take the same path through
 * Create, which marks the temporary ones. A rebuild discards the marked ones, creates them again
 * and then renews what refers to them.
 */
#include "adapter/MEffectHost.h"

#include "adapter/control/MParameterControl.h"
#include "plugin/MAudioPlugin.h"
#include "plugin/MSpecialParameter.h"
#include "values/parameters/CreateParameters.h"

MEffectHost::MEffectHost(MAudioPlugin& plugin, MPlugin& effect, MParameterControl& control)
    : plugin(plugin)
    , effect(effect)
    , control(control)
{
}

void MEffectHost::CreateFixedParameters()
{
    Create(effect.description.parameters, effect.description.automationGroups, Life::Fixed);
}

void MEffectHost::CreateTemporaryParameters()
{
    Create(effect.description.temporaryParameters, effect.description.temporaryGroups, Life::Temporary);
}

void MEffectHost::Create(std::span<MPluginParameter> records, std::span<MPluginAutomationGroup> groups, Life life)
{
    const bool isTemporary = life == Life::Temporary;
    // Temporary records count on after the fixed ones: with 10 fixed parameters their first index
    // is 10.
    const int firstIndex = isTemporary ? static_cast<int>(effect.description.parameters.size()) : 0;
    for (std::unique_ptr<ParameterBase>& created : CreateParameters(records, effect, firstIndex)) {
        ParameterBase& parameter = *created;
        parameter.temporary = isTemporary;
        // The move hands over ownership only, so the reference stays valid for the list below.
        plugin.AddAutomationAdapter(std::move(created));
        parameters.push_back(&parameter);
    }
    for (const MPluginAutomationGroup& group : groups)
        for (MAutomationAdapter* adapter :
            group.special ? group.special->GetAdapters() : std::vector{ group.adapter }) {
            adapter->temporary = isTemporary;
            plugin.AddAutomationAdapter(*adapter);
        }
}

void MEffectHost::OnParameterChanged(int index)
{
    // A negative index sends all parameters.
    for (ParameterBase* parameter : parameters)
        if (index < 0 || parameter->GetRecordIndex() == index)
            parameter->SendAllAutomation();
}

void MEffectHost::DestroyTemporaryAutomationAdapters()
{
    // The list is cleaned first, since reading `temporary` needs adapters that still exist.
    std::erase_if(parameters, [](const ParameterBase* parameter) { return parameter->temporary; });
    plugin.DestroyTemporaryAutomationAdapters();
}

void MEffectHost::RebuildTemporaryAutomationAdapters()
{
    DestroyTemporaryAutomationAdapters();
    CreateTemporaryParameters();
    plugin.IndexAutomationAdapters();
    // Links are resolved last, against the new adapters that have just been indexed.
    control.Change([this](MControlSettings& settings) { settings.ResolveLinks(plugin); });
}
