#pragma once

#include "io/xml/MXMLDocument.h"
#include "presets/MPresetManager.h"
#include "values/MLive.h"

// The object whose settings are saved as presets and loaded from them, together with the library of its kind. Copies
// share both, so a command that waits for the user keeps its library even if the windows are destroyed meanwhile.
class MPresetSource {
public:
    // Uses an existing manager, such as the plugin's, which has to outlive the windows.
    MPresetSource(MPresetManager& manager);

    // Makes a manager around a function that works like MPresetClient::StorePreset.
    using Store = std::function<bool(const MXMLDocument& preset)>;
    MPresetSource(const MPresetKind& kind, Store store);

    // Presets of a live record. `store` saves or loads a copy of it, and is a member function of the record, or takes
    // the record and the document. A preset that can't be loaded changes nothing.
    template <typename Record, typename StoreRecord>
    MPresetSource(const MPresetKind& kind, MLive<Record> live, StoreRecord store)
        : MPresetSource(kind, [=](const MXMLDocument& preset) {
            Record copy = *live;
            std::invoke(store, copy, preset);
            if (preset.IsLoading())
                live.Set(copy);
            return true;
        })
    {
    }

    MPresetManager& GetManager() const { return *manager; }

private:
    std::shared_ptr<MPresetManager> manager;
};
