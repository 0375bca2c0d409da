#include "adapter/control/MParameterControl.h"

#include "core/MoveItem.h"
#include "plugin/MAudioPlugin.h"

MParameterControl::MParameterControl(MAudioPlugin& plugin)
    : plugin(plugin)
    , midi(plugin, settings, { plugin.locks.effect, changeCount })
{
    for (MMultiParameter& data : settings.multiParameters)
        multiParameters.emplace_back(
            plugin, data, MSettingParameter::Context{ plugin.locks.effect, changeCount });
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
    changeCount.Count();
}

void MParameterControl::Change(const std::function<void(MControlSettings&)>& change)
{
    const MLocker held(plugin.locks.effect);
    changeCount.Count();
    change(settings);
}

void MParameterControl::ChangeAndReport(const std::function<void(MControlSettings&)>& change)
{
    struct Watched {
        const MAutomationAdapter* parameter;
        double before = 0, after = 0;
    };
    std::vector<Watched> watched;
    for (const MAutomationAdapter* adapter : plugin.GetAutomationAdapters())
        if (dynamic_cast<const MSettingParameter*>(adapter) != nullptr)
            watched.push_back({ adapter });

    // Edits and compares in one hold of the lock, so that a value that the host sets meanwhile isn't sent back to it.
    Change([&](MControlSettings& edited) {
        for (Watched& each : watched)
            each.before = each.parameter->GetValue(0);
        change(edited);
        for (Watched& each : watched)
            each.after = each.parameter->GetValue(0);
    });
    for (const Watched& each : watched)
        if (each.after != each.before)
            each.parameter->SendAutomationValue(0, each.after);
}

template <typename Record, typename Find>
MLive<Record> MParameterControl::MakeLive(Find find)
{
    return MLive<Record>({ .changeCount = [this] { return changeCount.Get(); },
        .read =
            [this, find](Record& copy) {
                const MLocker held(plugin.locks.effect);
                if (const Record* record = find(settings))
                    copy = *record;
            },
        .change =
            [this, find](const std::function<void(Record&)>& edit) {
                ChangeAndReport([&](MControlSettings& edited) {
                    if (Record* record = find(edited))
                        edit(*record);
                });
            } });
}

MLive<MControlSettings> MParameterControl::GetLiveSettings()
{
    return MakeLive<MControlSettings>([](MControlSettings& all) { return &all; });
}

MLive<MMultiParameter> MParameterControl::GetLiveMultiParameter(int index)
{
    return MakeLive<MMultiParameter>([index](MControlSettings& all) { return &all.multiParameters.at(index); });
}

MLive<MMIDISetup> MParameterControl::GetLiveMIDISetup()
{
    return MLive<MMIDISetup>({ .read = [this](MMIDISetup& copy) { copy = midi.setup; },
        .change = [this](const auto& edit) { edit(midi.setup); } });
}

void MParameterControl::ReorderMultiParameters(int from, int to)
{
    ChangeAndReport([=](MControlSettings& edited) { MoveItem(edited.multiParameters, from, to); });
}

void MParameterControl::StoreControllers(const MXMLDocument& document)
{
    MControlSettings stored = GetSettings();
    stored.Store(document, plugin, MControlSettings::Scope::Controllers);
    if (document.IsLoading())
        ChangeAndReport([&](MControlSettings& edited) {
            std::swap(edited.controllers, stored.controllers);
            std::swap(edited.noteControllers, stored.noteControllers);
        });
}

int MParameterControl::AttachControllerToParameter(const MParameterTarget& target)
{
    int index = 0;
    ChangeAndReport([&](MControlSettings& edited) { index = edited.AttachController(target); });
    midi.setup.controllersEnabled = true;
    return index;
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
