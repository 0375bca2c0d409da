#include "adapter/control/MParameterControl.h"

#include "plugin/MAudioPlugin.h"

MParameterControl::MParameterControl(MAudioPlugin& plugin)
    : plugin(plugin)
    , midi(plugin, settings, { plugin.locks.effect, onChanged })
{
    for (MMultiParameter& data : settings.multiParameters)
        multiParameters.emplace_back(plugin, data, MSettingParameter::Context{ plugin.locks.effect, onChanged });
    plugin.midiListeners.Add(&midi);
}

void MParameterControl::CreateParameters()
{
    int number = 0;
    for (MMultiParameterControl& multiParameter : multiParameters)
        multiParameter.CreateParameters(++number);
    midi.CreateParameters();
}

MControlSettings MParameterControl::GetSettings() const
{
    const MLocker held(plugin.locks.effect);
    return settings;
}

void MParameterControl::Swap(MControlSettings& other) noexcept
{
    const MLocker held(plugin.locks.effect);
    std::swap(settings, other);
}

void MParameterControl::Change(const std::function<void(MControlSettings&)>& change)
{
    const MLocker held(plugin.locks.effect);
    change(settings);
}

bool MParameterControl::PrepareSwitches()
{
    bool isSwitching = false;
    for (MMultiParameterControl& multiParameter : multiParameters)
        isSwitching |= multiParameter.PrepareSwitch();
    return isSwitching;
}

void MParameterControl::AdvanceSwitches(int sampleCount)
{
    const double seconds = sampleCount / plugin.midiState.sampleRate;
    for (MMultiParameterControl& multiParameter : multiParameters)
        multiParameter.AdvanceSwitch(seconds);
}
