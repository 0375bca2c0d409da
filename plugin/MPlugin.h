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

// The base of every effect: what effects have in common because their parameters stand in a table.
class MPlugin : public MObject, public MParameterOwner {
public:
    MPluginDescription description;

    // Either may be missing. They are set before other threads know the effect.
    std::unique_ptr<MPluginHost> host;
    std::unique_ptr<MEffectEditor> editor;

    // Held while the effect processes, and while its settings change. The host may put its own lock here, before other
    // threads know the effect.
    MSynchronizer* lock = &ownLock;

    // Settings: parameter records and what else the effect stores. A group of parameters is stored under names that fit
    // every such group; it begins with the record of that index.
    void Save(MXMLElement& element);
    void Load(MXMLElement& element); // a document that is refused changes nothing
    void Load(MXMLElement& element, MSettingsChange& change); // as a part of a larger change
    void SaveGroup(int firstParameter, MXMLElement& element);
    void LoadGroup(int firstParameter, MXMLElement& element);

    // Moves every setting by up to this part of its range; at 1 the old settings don't count.
    virtual void Randomize(double amount);
    // Those whose turn it is take settings that are bred from their presets. Call it without locks.
    void RandomizeSpecialParameters();

    // New settings are heard after an update. Whoever changes many of them, or runs on the audio thread, asks for it
    // here: it then happens once, before the next block.
    void NeedUpdate() override;
    void ApplyPendingUpdate();
    void UpdateAfterParameterChange();
    // Grows with each of those, and so with every change of the settings.
    std::uint64_t GetChangeCount() const { return changeCount.Get(); }

    void OnParameterChange(int /*index*/) override { }

    // Tells the host that the effect has changed one of its records itself, or with -1 any. Call it without locks.
    void SendParameterChange(int index);

protected:
    virtual void ApplyParameters() { }
    virtual void OnParametersLoaded() { }
    // What the records don't hold. Loading changes nothing but through the change.
    virtual void StoreGuiState(const MXMLDocument& /*document*/, MSettingsChange& /*change*/) { }

private:
    std::span<MPluginParameter> GetGroup(int firstParameter) const;
    void StoreSpecialParameters(const MXMLDocument& document, MSettingsChange& change);
    void UseLoadedParameters();

    MLock ownLock;
    MShared<bool> needsUpdate;
    MChangeCount changeCount;
};
