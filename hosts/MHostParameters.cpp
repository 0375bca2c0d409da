#include "hosts/MHostParameters.h"

#include <cmath>
#include <limits>

static constexpr double nothing = std::numeric_limits<double>::quiet_NaN();

MHostParameters::MHostParameters(MAudioPlugin& plugin)
    : plugin(plugin)
    , count(plugin.GetParameterCount())
    , waiting(count + controllers)
    , changedValues(count)
{
    for (std::atomic<double>& value : waiting)
        value = nothing;
}

void MHostParameters::Set(int index, double value)
{
    if (index >= 0 && index < count && index != announced)
        Send(index, value);
}

double MHostParameters::Get(int index) const
{
    if (index < 0 || index >= count)
        return 0;
    const double newest = waiting[index];
    return std::isnan(newest) ? plugin.GetParameter(index) : newest;
}

MString MHostParameters::GetText(int index) const
{
    if (index < 0 || index >= count)
        return {};
    const double newest = waiting[index];
    return std::isnan(newest) ? plugin.GetParameterValueName(index) : plugin.GetParameterValueNameFrom01(index, newest);
}

void MHostParameters::SetController(int controller, double value)
{
    if (controller >= 0 && controller < controllers)
        Send(count + controller, value);
}

void MHostParameters::Send(int place, double value)
{
    if (plugin.locks.effect.Lock(0) != 0) {
        waiting[place] = value;
        anyWaiting = true;
        return;
    }
    waiting[place] = nothing;
    Apply(place, value);
    plugin.locks.effect.Unlock();
}

void MHostParameters::Apply(int place, double value)
{
    const MMIDITime now{ 0, plugin.midiState.position };
    const int controller = place - count;
    constexpr int aftertouch = 128, pitchBend = 129;
    if (controller < 0)
        plugin.SetParameterIfChanged(place, value);
    else if (controller == aftertouch)
        plugin.ProcessAftertouch(now, 0, MMIDIListener::wholeChannel, value);
    else if (controller == pitchBend)
        plugin.ProcessPitchBend(now, 0, value * 2 - 1);
    else
        plugin.ProcessMIDIController(now, 0, controller, value);
}

void MHostParameters::ApplyWaiting()
{
    const MLocker effect(plugin.locks.effect);
    anyWaiting = false;
    for (int place = 0; place < static_cast<int>(waiting.size()); ++place)
        if (const double value = waiting[place].exchange(nothing); !std::isnan(value))
            Apply(place, value);
}

void MHostParameters::Deliver()
{
    // Whoever loads settings holds this lock all the time. The effect lock alone is never held for long.
    if (!anyWaiting || plugin.locks.processing.Lock(0) != 0)
        return;
    ApplyWaiting();
    plugin.locks.processing.Unlock();
}

void MHostParameters::DeliverAll()
{
    if (anyWaiting)
        ApplyWaiting();
}

std::span<const double> MHostParameters::TakeChangedValues()
{
    // The values of some parameters are behind the effect lock, too.
    if (!plugin.haveValuesChanged || plugin.locks.processing.Lock(0) != 0)
        return {};
    plugin.haveValuesChanged = false;
    for (int index = 0; index < count; ++index)
        changedValues[index] = Get(index);
    plugin.locks.processing.Unlock();
    return changedValues;
}
