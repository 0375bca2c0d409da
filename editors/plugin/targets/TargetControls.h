#pragma once

#include "adapter/control/MParameterTarget.h"
#include "core/text/Translate.h"
#include "gui/controls/MButton.h"
#include "gui/window/Rules.h"
#include "plugin/MAudioPluginAutomation.h"
#include "values/MLive.h"
#include "values/descriptions/TextCallbacks.h"

// How the windows of multiparameters and of MIDI controllers show and choose the parameters that these move. Their
// records have a field `target`.

// Asks the user for a parameter, modally. Nothing when the user cancels.
std::optional<MParameterTarget> SelectParameter(
    const MAudioPluginAutomation& plugin, MControl& owner, int current = MParameterTarget::none);

template <typename Record>
void ChooseTarget(const MAudioPluginAutomation& plugin, MControl& owner, MLive<Record> record)
{
    const MControlRef alive = &owner;
    if (const auto chosen = SelectParameter(plugin, owner, record->target.index); chosen && alive)
        record.Change([&](Record& edited) {
            if constexpr (requires { edited.SetTarget(*chosen, 0); })
                edited.SetTarget(*chosen, plugin.GetParameter(chosen->index));
            else
                edited.target = *chosen;
        });
}

// Lets the button show the record's target and ask for another one.
template <typename Record>
void BindTarget(MButton& button, const MAudioPluginAutomation& plugin, MLive<Record> record)
{
    FollowChange(
        button, [record] { return record->target.index; },
        [&](int index) {
            const bool isNone = index == MParameterTarget::none;
            button.SetContentData(
                MContentData::FromItemText(isNone ? Translate("None") : plugin.GetParameterID(index)));
        });
    On(button, button.onClick, [&, record] { ChooseTarget(plugin, button, record); });
}

// Lets a position of the record's target be shown and typed in the units of that parameter.
template <typename Record>
std::unique_ptr<MValueSetting> InTargetUnits(
    std::unique_ptr<MValueSetting> value, const MAudioPluginAutomation& plugin, MLive<Record> record)
{
    value->formatText = [&plugin, record](double position) {
        return record->target.IsNone() ? PercentTextCallback.GetText(position)
                                       : plugin.GetParameterValueNameFrom01(record->target.index, position);
    };
    value->parseText = [&plugin, record](const MString& typed) -> std::optional<double> {
        if (record->target.IsNone())
            return PercentTextCallback.Parse(typed);
        return plugin.ParseParameterValueName(record->target.index, typed);
    };
    return value;
}
