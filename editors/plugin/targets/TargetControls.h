#pragma once

#include "adapter/control/MParameterTarget.h"
#include "gui/controls/MButton.h"
#include "gui/window/Rules.h"
#include "plugin/MAudioPluginAutomation.h"
#include "values/MLive.h"

// How the windows of multiparameters and of MIDI controllers show and choose the parameters that these move. Their
// records have a field `target`.

// Asks the user for a parameter, modally. Nothing when the user cancels.
std::optional<MParameterTarget> SelectParameter(
    const MAudioPluginAutomation& plugin, MControl& owner, std::optional<int> current = {});

template <typename Record>
void ChooseTarget(const MAudioPluginAutomation& plugin, MControl& owner, MLive<Record> record)
{
    const MControlRef alive = &owner;
    if (const auto chosen = SelectParameter(plugin, owner, record->target.index); chosen && alive)
        record.Change([&](Record& edited) {
            // The link of a new multiparameter is disabled only because it had no target, so enable it.
            if constexpr (requires { edited.IsUnused(); })
                edited.isEnabled |= edited.IsUnused();
            edited.target = *chosen;
        });
}

// Lets the button show the record's target and ask for another one.
template <typename Record>
void BindTarget(MButton& button, const MAudioPluginAutomation& plugin, MLive<Record> record)
{
    FollowChange(
        button, [record] { return record->target.index; },
        [&](int index) { button.SetContentData(MContentData::FromItemText(plugin.GetParameterID(index))); });
    On(button, button.onClick, [&, record] { ChooseTarget(plugin, button, record); });
}

// Lets a position of the record's target be shown and typed in the units of that parameter.
template <typename Record>
std::unique_ptr<MValueSetting> InTargetUnits(
    std::unique_ptr<MValueSetting> value, const MAudioPluginAutomation& plugin, MLive<Record> record)
{
    value->formatText = [&plugin, record](double position) {
        return plugin.GetParameterValueNameFrom01(record->target.index, position);
    };
    value->parseText = [&plugin, record](const MString& typed) {
        return plugin.ParseParameterValueName(record->target.index, typed);
    };
    return value;
}
