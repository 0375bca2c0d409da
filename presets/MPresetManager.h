#pragma once

#include "core/MShared.h"
#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "presets/MPresetClient.h"
#include "presets/MPresetKind.h"
#include "presets/MPresetLibrary.h"

// Joins an object to the library of its kind, and knows which preset it has. It shows no dialogs and raises on errors;
// MPresetCommands talks to the user. Any thread but the audio thread may call, as far as the client allows.
class MPresetManager {
public:
    MPresetManager(const MPresetKind& kind, MPresetClient& client);

    const MPresetKind kind;
    MPresetLibrary library;

    // Posted when a preset or random settings have been loaded.
    MEvent<MOnNotifyParams> onPresetLoaded;

    // Where stepping goes on from: the position of the preset that was last chosen or stored. It isn't moved when
    // presets come and go, and may lie outside the library.
    MShared<int> currentIndex = 0;
    static void StoreCurrentPresetIndex(const MXMLDocument& document, MShared<int>& index);

    // Loads a preset without changing currentIndex. False when the client has nothing to load into; a damaged preset
    // raises with its name.
    bool LoadPreset(const MPreset& preset);
    // These make the preset the current one, even a damaged one, so that the next step leads past it. They are false
    // when there is none to load. Offsets wrap around.
    bool LoadPresetByIndex(int index);
    bool LoadPresetByOffset(int offset) { return LoadPresetByOffset(library.Read(), offset); }
    bool LoadPresetByOffset(const MPresetFolder& root, int offset); // waits for no file
    bool LoadRandomPreset();
    // Loads an MBredPreset and returns its variety; 0 when nothing was loaded.
    int GenerateRandomSettingsSmart();

    // Save the client's current settings as a preset; nothing when it has none. Kinds without names ignore the name.
    std::optional<MPreset> AddPreset(const MPresetFolder& folder, const MString& name);
    std::optional<MPreset> ReplacePreset(const MPreset& preset);

private:
    // Loads the preset whose index `choose` returns. That gets the number of presets, which is at least 1.
    bool LoadChosen(const MPresetFolder& root, const std::function<int(int count)>& choose);
    bool Apply(MXMLElement contents);

    MPresetClient& client;
};
