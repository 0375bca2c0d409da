/*
 * Saves, loads and randomizes a plugin's parameters, and has them applied afterwards. Changes
 * either request an update with NeedUpdate, which ApplyPendingUpdate carries out later, or run
 * UpdateAfterParameterChange at once. A full load gathers its changes in a MSettingsChange that is
 * committed under the effect lock, while a group is loaded in place with the lock held throughout.
 * Both end in UseLoadedParameters.
 */
#include "plugin/MPlugin.h"

#include "core/SharedRandom.h"
#include "core/threads/MLocker.h"
#include "plugin/MSpecialParameter.h"

void MPlugin::SendParameterChange(int index)
{
    if (host)
        host->OnParameterChanged(index);
}

void MPlugin::NeedUpdate()
{
    // Only a flag is set, so several requests before the next ApplyPendingUpdate cost a single
    // update.
    needsUpdate = true;
    changeCount.Count();
}

void MPlugin::ApplyPendingUpdate()
{
    if (needsUpdate)
        UpdateAfterParameterChange();
}

void MPlugin::UpdateAfterParameterChange()
{
    // Clear the flag first, so that a change that comes during the update causes another one.
    needsUpdate = false;
    changeCount.Count();
    ApplyParameters();
}

// Of all values, only a text is read under the effect lock.
static MSynchronizer* GetLockOf(const MPluginParameter& parameter, MSynchronizer* effectLock)
{
    return parameter.kind == MPluginParameter::Kind::Text ? effectLock : nullptr;
}

void MPlugin::Save(MXMLElement& element)
{
    for (const MPluginParameter& parameter : description.parameters) {
        const MLocker held(GetLockOf(parameter, lock));
        parameter.Save(element);
    }
    // The store functions serve both saving and loading, and want a change to write to. Saving has
    // nothing to commit, so this one is thrown away.
    MSettingsChange unused;
    StoreSpecialParameters(MXMLDocument::Save(element), unused);
    StoreGuiState(MXMLDocument::Save(element), unused);
}

void MPlugin::StoreSpecialParameters(const MXMLDocument& document, MSettingsChange& change)
{
    for (const MPluginAutomationGroup& group : description.automationGroups)
        if (group.special != nullptr)
            group.special->Store(document, change);
}

// Loads into a copy and replaces only the value: hosts read the rest of a record at any time.
static void LoadAside(MPluginParameter& parameter, const MXMLElement& element, MSettingsChange& change)
{
    MPluginParameter loaded = parameter;
    loaded.Load(element);
    change.Replace(parameter.value) = loaded.value;
    change.Replace(parameter.text) = loaded.text;
}

void MPlugin::Load(MXMLElement& element, MSettingsChange& change)
{
    for (MPluginParameter& parameter : description.parameters) {
        const MLocker held(GetLockOf(parameter, lock));
        LoadAside(parameter, element, change);
    }
    StoreSpecialParameters(MXMLDocument::Load(element), change);
    StoreGuiState(MXMLDocument::Load(element), change);
    // Applying the parameters has to wait until the loaded values are in place, so it becomes part
    // of the change. The plugin must live until the caller commits it.
    change.Add([this] { UseLoadedParameters(); });
}

void MPlugin::Load(MXMLElement& element)
{
    MSettingsChange change;
    Load(element, change);
    change.Commit(*lock);
}

void MPlugin::UseLoadedParameters()
{
    // The hook comes first, so that whatever it adjusts is included in the update.
    OnParametersLoaded();
    UpdateAfterParameterChange();
}

std::span<MPluginParameter> MPlugin::GetGroup(int firstParameter) const
{
    const std::span<MPluginParameter> all = description.parameters;
    // A group reaches from its first parameter to just before the next one of kind Group, or to
    // the end of the list. With such parameters at 3 and 8, GetGroup(3) gives the five from 3 to
    // 7. An index that is negative or past the end gives an empty span; for -1, `end` wraps to 0,
    // which is why the sign is tested as well.
    std::size_t end = firstParameter + 1;
    while (end < all.size() && all[end].kind != MPluginParameter::Kind::Group)
        ++end;
    return firstParameter < 0 || end > all.size() ? all.first(0) : all.subspan(firstParameter, end - firstParameter);
}

void MPlugin::SaveGroup(int firstParameter, MXMLElement& element)
{
    // Held for the whole group, so that the saved values belong together.
    const MLocker held(lock);
    for (const MPluginParameter& parameter : GetGroup(firstParameter))
        parameter.Save(element, true);
}

void MPlugin::LoadGroup(int firstParameter, MXMLElement& element)
{
    {
        const MLocker held(lock); // no block hears half a group
        for (MPluginParameter& parameter : GetGroup(firstParameter))
            parameter.Load(element, true);
        UseLoadedParameters();
    }
    // The host is told after the lock is released, so that its reaction doesn't run inside it.
    if (host)
        host->RefreshParameters();
}

void MPlugin::Randomize(double amount)
{
    for (MPluginParameter& parameter : description.parameters)
        parameter.Randomize(amount);
    // Special parameters can't be changed by degrees, only swapped for a preset, so a partial
    // amount leaves them alone.
    if (amount >= 1)
        RandomizeSpecialParameters();
    UpdateAfterParameterChange();
}

void MPlugin::RandomizeSpecialParameters()
{
    // Each group draws for itself: with a randomPeriod of 4, it changes only if 0 is drawn out of
    // four. A period of 0 or less counts as 1.
    for (const MPluginAutomationGroup& group : description.automationGroups)
        if (group.special != nullptr && SharedRandom::DrawIndex(std::max(group.special->randomPeriod, 1)) == 0)
            group.special->RandomizeFromPresets();
}
