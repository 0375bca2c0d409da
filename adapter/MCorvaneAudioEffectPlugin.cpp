#include "adapter/MCorvaneAudioEffectPlugin.h"

#include "plugin/MUserPreferences.h"

#include <algorithm>

MCorvaneAudioEffectPlugin::MCorvaneAudioEffectPlugin(const MString& name, std::unique_ptr<MAudioEffectPlugin> newEffect)
    : MAudioEffectPluginToAudioPluginAdapter(name, std::move(newEffect))
{
    // Defaults that the effect refuses must not keep the host from getting an instance.
    MGuard("MCorvaneAudioEffectPlugin::LoadDefaultSettings", [&] {
        if (std::optional<MXMLElement> defaults = MUserPreferences::GetDefaultSettings())
            Store(MXMLDocument::Load(*defaults));
    });
    snapshots.current = 0;
    StoreContents(MXMLDocument::Save(snapshots.items[0]));
    std::fill(snapshots.items.begin() + 1, snapshots.items.end(), snapshots.items[0]);
    requests.Start();
}

MCorvaneAudioEffectPlugin::~MCorvaneAudioEffectPlugin()
{
    requests.Stop();
    editor.Destroy();
}

void MCorvaneAudioEffectPlugin::SetDefaultSettingsToCurrent()
{
    MXMLElement defaults("Settings");
    Store(MXMLDocument::Save(defaults));
    MUserPreferences::SetDefaultSettings(defaults);
}

void MCorvaneAudioEffectPlugin::OnChangePreset(int index)
{
    {
        const MLocker settled(settingsLock);
        if (index == snapshots.current)
            return;
    }
    ChangeSettings([&] {
        MXMLElement& left = snapshots.items[snapshots.current];
        left.Clear();
        StoreContents(MXMLDocument::Save(left));
        StoreContents(MXMLDocument::Load(snapshots.items[index]));
        snapshots.current = index;
    });
    editor.Repaint();
    haveValuesChanged = true;
}

void MCorvaneAudioEffectPlugin::UpdateUpsamplingFactor(int factor)
{
    ChangeSettings([&] { settings.upsamplingFactor = std::clamp(factor, 1, 4); });
}

void MCorvaneAudioEffectPlugin::ProcessProgramChange(const MMIDITime& time, int channel, int program)
{
    MAudioEffectPluginToAudioPluginAdapter::ProcessProgramChange(time, channel, program);
    requestedSnapshot = program % MSnapshots::count;
    requests.Wake();
}

void MCorvaneAudioEffectPlugin::ServeRequests()
{
    if (const int index = requestedSnapshot.exchange(-1); index >= 0)
        OnChangePreset(index);
    MAudioEffectPluginToAudioPluginAdapter::ServeRequests();
}

void MCorvaneAudioEffectPlugin::StoreSetup(const MXMLDocument& document)
{
    // Other threads divide by the factor, so it never holds what a document happens to say.
    int factor = settings.upsamplingFactor;
    document.Store("upsampling", factor, factor);
    if (document.IsLoading())
        settings.upsamplingFactor = std::clamp(factor, 1, 4);
    document.Store("hqupsampling", settings.highQualityUpsampling, true);
    document.Store("AGC", settings.autoGain, settings.autoGain);
    snapshots.Store(document);
    MAudioEffectPluginToAudioPluginAdapter::StoreSetup(document);
}
