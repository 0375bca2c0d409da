#include "hosts/MHostParameters.h"

MHostParameters::MHostParameters(MAudioPlugin& plugin)
    : plugin(plugin)
    , count(plugin.GetParameterCount())
    , waiting(count)
    , known(count)
    , expectedEchoes(count)
{
    changes.reserve(count);
    NoteAllKnown();
}

void MHostParameters::Set(int index, double value)
{
    if (index < 0 || index >= count || index == *announced || std::isnan(value))
        return;
    if (plugin.locks.effect.Lock(plugin.GetAudioTimeout()) != 0) {
        waiting[index].Put(std::clamp(value, 0.0, 1.0));
        anyWaiting = true;
        return;
    }
    waiting[index].Take();
    // A multiparameter that still waits would later undo what comes now for its target.
    DeliverAll();
    Apply(index, value);
    plugin.locks.effect.Unlock();
}

double MHostParameters::Get(int index) const
{
    if (index < 0 || index >= count)
        return 0;
    const std::optional<double> newest = waiting[index].Peek();
    return newest ? *newest : plugin.GetParameter(index);
}

MString MHostParameters::GetText(int index) const
{
    if (index < 0 || index >= count)
        return {};
    const std::optional<double> newest = waiting[index].Peek();
    return newest ? plugin.GetParameterValueNameFrom01(index, *newest) : plugin.GetParameterValueName(index);
}

void MHostParameters::Apply(int index, double value)
{
    plugin.SetParameterIfChanged(index, value);
    known[index] = plugin.GetParameter(index); // a choice or a switch takes the nearest value that it has
}

void MHostParameters::ApplyWaiting()
{
    const MLocker effect(plugin.locks.effect);
    anyWaiting = false;
    for (int index = 0; index < count; ++index)
        if (const std::optional<double> value = waiting[index].Take())
            Apply(index, *value);
}

void MHostParameters::Deliver()
{
    // Whoever prepares processing holds this lock all the time. The effect lock alone is never held for long.
    if (!anyWaiting || plugin.locks.processing.Lock(plugin.GetAudioTimeout()) != 0)
        return;
    ApplyWaiting();
    plugin.locks.processing.Unlock();
}

void MHostParameters::DeliverAll()
{
    if (anyWaiting)
        ApplyWaiting();
}

bool MHostParameters::IsKnown(int index, double value) const
{
    constexpr double singlePrecision = 1e-7; // as hosts keep values
    return std::abs(known[index] - value) <= singlePrecision;
}

void MHostParameters::NoteAllKnown()
{
    for (int index = 0; index < count; ++index)
        known[index] = plugin.GetParameter(index);
}

std::span<const MHostParameters::Change> MHostParameters::TakeChangedValues()
{
    // An open editor reports them itself, as edits: only those does a host record in every automation mode.
    if (!plugin.haveValuesChanged || plugin.editor.IsOpen())
        return {};
    // The values of some parameters are behind the effect lock, too.
    if (plugin.locks.processing.Lock(0) != 0)
        return {};
    plugin.haveValuesChanged = false;
    changes.clear();
    for (int index = 0; index < count; ++index)
        if (const double value = Get(index); !IsKnown(index, value)) {
            known[index] = value;
            expectedEchoes[index].Put(value);
            changes.push_back({ index, value });
        }
    plugin.locks.processing.Unlock();
    return changes;
}

bool MHostParameters::TakeEcho(int index, double value)
{
    const std::optional<double> expected = expectedEchoes[index].Take();
    // Some hosts keep values in single precision.
    return expected && static_cast<float>(*expected) == static_cast<float>(value);
}
