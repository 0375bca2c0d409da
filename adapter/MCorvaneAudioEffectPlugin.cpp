#include "adapter/MCorvaneAudioEffectPlugin.h"

#include "plugin/MUserPreferences.h"

#include <algorithm>

MCorvaneAudioEffectPlugin::MCorvaneAudioEffectPlugin(const MString& name, std::unique_ptr<MAudioEffectPlugin> newEffect)
    : MAudioEffectPluginToAudioPluginAdapter(name, std::move(newEffect))
{
    // Defaults that the effect refuses must not keep the host from getting an instance.
    MGuard("MCorvaneAudioEffectPlugin::LoadDefaultSettings", [&] {
        if (std::optional<MXMLElement> defaults = MUserPreferences::GetDefaultSettings()) {
            // They were taken from an instance that may have been bypassed, and had a preset of its own.
            defaults->RemoveAttribute("Bypass");
            MPresetMark::RemoveFrom(*defaults);
            Store(MXMLDocument::Load(*defaults));
        }
    });
    snapshots.current = 0;
    snapshots.items.fill(TakeSnapshot());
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

MSnapshots::Snapshot MCorvaneAudioEffectPlugin::TakeSnapshot()
{
    const auto element = std::make_shared<MXMLElement>();
    StoreSettings(MXMLDocument::Save(*element));
    return element;
}

void MCorvaneAudioEffectPlugin::OnChangePreset(int index)
{
    // A snapshot holds no processing settings, so the host is not called under the lock.
    const MLocker settled(settingsLock);
    if (index == snapshots.current)
        return;
    ChangeSettings([&](MSettingsChange& change, MProcessingSettings&) {
        MSnapshots& next = change.Replace(snapshots);
        next.items[next.current] = TakeSnapshot();
        if (GetSettingsChangeCount() != morphChangeCount)
            next.beforeMorph[next.current].reset();
        next.previous = std::exchange(next.current, index);
        MXMLElement chosen = *next.items.at(index);
        StoreContents(MXMLDocument::Load(chosen), change);
    });
    morphChangeCount = GetSettingsChangeCount();
    haveValuesChanged = true;
}

int MCorvaneAudioEffectPlugin::GetPreviousSnapshot() const
{
    const int previous = snapshots.previous, current = snapshots.current;
    if (previous >= 0 && previous != current)
        return previous;
    return current == 1 ? 0 : 1;
}

MSnapshots MCorvaneAudioEffectPlugin::BeginMorph()
{
    const MLocker settled(settingsLock);
    snapshots.items[snapshots.current] = TakeSnapshot();
    snapshots.beforeMorph = {};
    return snapshots;
}

void MCorvaneAudioEffectPlugin::Morph(const std::function<void()>& edit)
{
    const MLocker settled(settingsLock);
    MSnapshots::Snapshot& before = snapshots.beforeMorph[snapshots.current];
    if (!before || GetSettingsChangeCount() != morphChangeCount)
        before = TakeSnapshot();
    ChangeParameters(edit);
    morphChangeCount = GetSettingsChangeCount();
}

void MCorvaneAudioEffectPlugin::TakeBackMorph()
{
    const MLocker settled(settingsLock);
    KeepMorph();
    const int current = snapshots.current;
    if (HoldsMorph(current)) {
        MXMLElement settings = *snapshots.beforeMorph[current];
        StoreSettings(MXMLDocument::Load(settings));
    }
    snapshots.beforeMorph = {};
}

bool MCorvaneAudioEffectPlugin::HoldsMorph(int index)
{
    const MLocker settled(settingsLock);
    return snapshots.beforeMorph[index] && (index != snapshots.current || GetSettingsChangeCount() == morphChangeCount);
}

void MCorvaneAudioEffectPlugin::KeepMorph()
{
    const MLocker settled(settingsLock);
    for (int index = 0; index < MSnapshots::count; ++index)
        if (index != snapshots.current && HoldsMorph(index))
            snapshots.items[index] = std::exchange(snapshots.beforeMorph[index], {});
}

void MCorvaneAudioEffectPlugin::MoveMorph(int from, int to)
{
    const MLocker settled(settingsLock);
    if (!HoldsMorph(from))
        return;
    // What is selected is heard, and doesn't lie in its snapshot: there the blend would be lost.
    if (to == snapshots.current)
        OnChangePreset(from);
    if (from == snapshots.current)
        snapshots.previous = std::exchange(snapshots.current, to);
    else
        snapshots.items[to] = snapshots.items[from];
    snapshots.items[from] = std::exchange(snapshots.beforeMorph[from], {});
}

void MCorvaneAudioEffectPlugin::UpdateUpsamplingFactor(int factor)
{
    ChangeProcessing([&](MProcessingSettings& processing) { processing.upsamplingFactor = std::clamp(factor, 1, 4); });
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
}

void MCorvaneAudioEffectPlugin::StoreSetup(
    const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing)
{
    document.Store("upsampling", processing.upsamplingFactor, processing.upsamplingFactor);
    processing.upsamplingFactor = std::clamp<int>(processing.upsamplingFactor, 1, 4);
    document.Store("hqupsampling", processing.highQualityUpsampling, true);
    document.Store("AGC", processing.autoGain, processing.autoGain);
    change.Replace(snapshots).Store(document);
    MAudioEffectPluginToAudioPluginAdapter::StoreSetup(document, change, processing);
}
