/*
 * Passes values between hosts and the virtual methods of an adapter. Changes go through SetValue,
 * which filters them before StoreValue; reports to the host take the current value from GetValue
 * and end in SendAutomationValue, where the adapter's index becomes the plugin's.
 */
#include "values/parameters/MAutomationAdapter.h"

#include "core/MGuard.h"
#include "core/SharedRandom.h"
#include "core/text/JoinWithDash.h"

#include <algorithm>
#include <cmath>

void MAutomationAdapter::SetValue(int index, double value, bool silent)
{
    // NaN has to be caught first, because std::clamp would let it through.
    if (!std::isnan(value))
        StoreValue(index, std::clamp(value, 0.0, 1.0), silent);
}

void MAutomationAdapter::SetValueIfChanged(int index, double value, bool silent)
{
    if (value != GetValue(index))
        SetValue(index, value, silent);
}

MString MAutomationAdapter::GetID(int index) const
{
    return JoinWithDash(JoinWithDash(idPrefix, GetGroupName(index)), GetName(index));
}

void MAutomationAdapter::Randomize(double amount)
{
    MGuard("MAudioPlugin::AutomationAdapter::Randomize", [&] {
        if (!IsRandomizable())
            return;
        for (int index = 0; index < count; ++index)
            SetValue(index, SharedRandom::MovePosition(GetValue(index), amount), true);
    });
}

void MAutomationAdapter::SendAutomation(int index) const
{
    MGuard("MAudioPlugin::AutomationAdapter::SendAutomation", [&] { SendAutomationValue(index, GetValue(index)); });
}

void MAutomationAdapter::SendAllAutomation() const
{
    for (int index = 0; index < count; ++index)
        SendAutomation(index);
}

void MAutomationAdapter::SendAutomationValue(int index, double value) const
{
    MGuard("MAudioPlugin::AutomationAdapter::SendAutomationValue", [&] {
        // An adapter that belongs to no plugin sends nothing. With firstIndex 40, index 2 goes out
        // as 42.
        if (plugin)
            plugin->SendAutomationToHost(firstIndex + index, value);
    });
}

void MAutomationAdapter::SendAutomationValueWithChange(int index, double value) const
{
    constexpr double smallChange = 1e-10;
    // The detour stays within 0 to 1: a value of 1 is preceded by one just below it, 0 by 1e-10.
    SendAutomationValue(index, value > smallChange ? value - smallChange : value + smallChange);
    SendAutomationValue(index, value);
}
