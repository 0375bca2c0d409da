#pragma once

#include "core/MChangeCount.h"
#include "core/MShared.h"
#include "core/threads/MLock.h"
#include "io/xml/MXMLDocument.h"
#include "plugin/MEffectEditor.h"
#include "plugin/MPluginDescription.h"
#include "plugin/MPluginHost.h"
#include "plugin/MSettingsChange.h"
#include "values/parameters/MParameterOwner.h"

// The base of every effect: saving, loading, randomizing and updating, all on the effect's table of parameters.
class MPlugin : public MObject, public MParameterOwner {
public:
    MPluginDescription description;

    // Host and editor may be null. They are set before other threads know the effect.
    std::unique_ptr<MPluginHost> host;
    std::unique_ptr<MEffectEditor> editor;

    // Held while the effect processes, and while its settings change. The host may put its own lock here, before other
    // threads know the effect.
    MSynchronizer* lock = &ownLock;

    // Save and load the parameters and whatever else the effect stores. SaveGroup and LoadGroup handle the group that
    // starts at firstParameter, under names that fit every group of its kind.
    void Save(MXMLElement& element);
    void Load(MXMLElement& element); // a document that is refused changes nothing
    void Load(MXMLElement& element, MSettingsChange& change); // as a part of a larger change
    void SaveGroup(int firstParameter, MXMLElement& element);
    void LoadGroup(int firstParameter, MXMLElement& element);

    // Moves every setting at random by up to `amount` of its range; at 1 the old settings are ignored.
    virtual void Randomize(double amount);
    // Gives special parameters settings that are bred from their presets, each with a chance of 1 in its randomPeriod.
    // Call it without locks.
    void RandomizeSpecialParameters();

    // Changed settings are heard only after UpdateAfterParameterChange. NeedUpdate defers that to one call before the
    // next block, for callers that change many settings or run on the audio thread.
    void NeedUpdate() override;
    void ApplyPendingUpdate();
    void UpdateAfterParameterChange();
    // A count that grows with each NeedUpdate and UpdateAfterParameterChange, and so with every change of the settings.
    std::uint64_t GetChangeCount() const { return changeCount.Get(); }

    void OnParameterChange(int /*index*/) override { }

    // Tells the host that the effect has changed a parameter itself; -1 stands for all. Call it without locks.
    void SendParameterChange(int index);

protected:
    virtual void ApplyParameters() { }
    virtual void OnParametersLoaded() { }
    // Stores the state that is not in the parameter table. A load must make all its changes through `change`.
    virtual void StoreGuiState(const MXMLDocument& /*document*/, MSettingsChange& /*change*/) { }

private:
    std::span<MPluginParameter> GetGroup(int firstParameter) const;
    void StoreSpecialParameters(const MXMLDocument& document, MSettingsChange& change);
    void UseLoadedParameters();

    MLock ownLock;
    MShared<bool> needsUpdate;
    MChangeCount changeCount;
};
