#pragma once

#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "presets/MPresetClient.h"
#include "presets/MPresetKind.h"
#include "presets/MPresetLibrary.h"
#include "presets/MPresetMark.h"
#include "presets/MWeeklyExchange.h"

// Joins an object to the library of its kind, and knows which preset it has. It shows no dialogs and raises on errors;
// MPresetCommands talks to the user. Any thread but the audio thread may call, as far as the client allows.
class MPresetManager {
public:
    MPresetManager(const MPresetKind& kind, MPresetClient& client);

    const MPresetKind kind;
    MPresetLibrary library;

    MWeeklyExchange weeklyExchange{ *this };

    // Posted when a preset or random settings have been loaded.
    MEvent<MOnNotifyParams> onPresetLoaded;

    // The preset that the settings were last loaded from or stored as.
    MShared<MPresetMark> current;
    // Nothing when that preset has gone, or can't be told from others.
    std::optional<MPreset> FindCurrent(const MPresetFolder& root) const { return MPresetMark(current).FindIn(root); }

    // Loads a preset without making it the current one. False when the client has nothing to load into; a damaged
    // preset raises with its name.
    bool LoadPreset(const MPreset& preset);
    // These make the preset the current one, and are false when there is none to load. Offsets wrap around. Without a
    // current preset, steps lead to the first or the last one; where it has gone or is damaged, to those beside it.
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
