#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"

#include <utility>

bool MAudioEffectPluginToAudioPluginAdapter::StorePreset(const MXMLDocument& preset)
{
    // Which preset the settings came from means nothing once they are a preset themselves.
    if (preset.IsLoading())
        MPresetMark::RemoveFrom(preset.GetElement());
    StoreSettings(preset);
    if (preset.IsSaving())
        MPresetMark::RemoveFrom(preset.GetElement());
    else
        haveValuesChanged = true;
    return true;
}

void MAudioEffectPluginToAudioPluginAdapter::BeginTrial()
{
    const MLocker settled(settingsLock);
    if (ownSettings)
        return;
    const auto own = std::make_shared<OwnSettings>();
    StoreSettings(MXMLDocument::Save(own->document));
    own->control = control.GetSettings();
    ownSettings = own;
}

// Presets hold no processing settings, so the host is not called under the lock.
void MAudioEffectPluginToAudioPluginAdapter::TryPreset(const MPreset& preset)
{
    const MLocker settled(settingsLock);
    const auto own = ownSettings;
    if (!own)
        return;
    presets.LoadPreset(preset);
    ownSettings = own;
}

bool MAudioEffectPluginToAudioPluginAdapter::IsTrying()
{
    const MLocker settled(settingsLock);
    return ownSettings != nullptr;
}

void MAudioEffectPluginToAudioPluginAdapter::EndTrial(Tried settings)
{
    const MLocker settled(settingsLock);
    const auto own = std::exchange(ownSettings, nullptr); // first, so that a load that fails can't leave it behind
    if (!own || settings == Tried::Stay)
        return;
    OwnSettings restored = *own;
    StoreSettings(MXMLDocument::Load(restored.document));
    control.Swap(restored.control);
    haveValuesChanged = true;
}

MActivePresets::Choice MAudioEffectPluginToAudioPluginAdapter::GetActivePreset()
{
    const MLocker settled(settingsLock);
    return { activePreset.isEditing, activePresets.ClampIndex(activePreset.current) };
}

void MAudioEffectPluginToAudioPluginAdapter::SetEditing(bool isEditing)
{
    const MLocker settled(settingsLock);
    activePreset.isEditing = isEditing;
}

MLive<MActivePresets::Choice> MAudioEffectPluginToAudioPluginAdapter::GetLiveActivePreset()
{
    return MLive<MActivePresets::Choice>({ .changeCount = [this] { return std::uint64_t(settingsChangeCount); },
        .read = [this](MActivePresets::Choice& copy) { copy = GetActivePreset(); },
        .change =
            [this](const auto& edit) {
                MActivePresets::Choice edited = GetActivePreset();
                edit(edited);
                SetEditing(edited.isEditing);
            } });
}

void MAudioEffectPluginToAudioPluginAdapter::LoadActivePreset(int index)
{
    if (activePresets.GetCount() == 0)
        return;
    MActivePresets::Choice choice{ .isEditing = false, .current = activePresets.ClampIndex(index) };
    MXMLElement preset = activePresets.GetSettings(choice.current);
    choice.Store(MXMLDocument::Save(preset));

    // The controllers are prepared in the document, so that it all comes as one change.
    MControlSettings controlSettings = control.GetSettings();
    controlSettings.Store(MXMLDocument::Load(preset), *this);
    controlSettings.SetDefaultMultiParameterControllers(*this);
    controlSettings.Store(MXMLDocument::Save(preset), *this, MControlSettings::Scope::Controllers);
    StorePreset(MXMLDocument::Load(preset));
}

void MAudioEffectPluginToAudioPluginAdapter::GenerateRandomSettings(double amount)
{
    MGuard("MAudioEffectPluginToAudioPluginAdapter::GenerateRandomSettings", [&] {
        ChangeParameters([&] {
            for (MAutomationAdapter* adapter : GetAutomationAdapters())
                adapter->Randomize(amount);
        });
        haveValuesChanged = true;
    });
}

void MAudioEffectPluginToAudioPluginAdapter::GenerateRandomSettingsForMultiParameters(double amount)
{
    MGuard("MAudioEffectPluginToAudioPluginAdapter::GenerateRandomSettingsForMultiParameters", [&] {
        const MControlSettings before = control.GetSettings();
        for (int index = 0; index < MControlSettings::multiParameterCount; ++index)
            if (!before.multiParameters[index].name.IsEmpty())
                control.GetMultiParameter(index).Randomize(amount);
        interpolation.Reset();
    });
}

// Every group of parameters that has presets of its own takes settings that are bred from them.
static void RefreshParameterObjects(const MPlugin& effect)
{
    for (const MPluginParameter& parameter : effect.description.parameters)
        if (parameter.group.presets != nullptr)
            parameter.group.presets->GenerateRandomSettingsSmart();
}

int MAudioEffectPluginToAudioPluginAdapter::GenerateRandomSettingsSmart()
{
    return MGuard("MAudioEffectPluginToAudioPluginAdapter::GenerateRandomSettingsSmart", 0, [&] {
        const int variety = presets.GenerateRandomSettingsSmart();
        if (variety == 0)
            return 0;
        effect.RandomizeSpecialParameters();
        RefreshParameterObjects(effect);
        interpolation.Reset();
        return variety;
    });
}
